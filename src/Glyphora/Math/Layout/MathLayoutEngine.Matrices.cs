/*
 * Sets a matrix as a column of rows whose middle lies on the math axis, and puts its delimiters
 * around it. LayoutMatrix lays out the cells row by row and keeps their box indices on the shared
 * children stack, then pops them as one span for BuildGrid. That finds the widest cell of every
 * column, has BuildMatrixRow pad the cells to those widths, and stacks the finished rows. No node
 * may be laid out between the pop and the end of BuildGrid, or the span could be overwritten.
 */
namespace Halvane;

partial struct MathLayoutEngine
{
    /// <summary>A row is as high as a line, with its middle on the axis, or higher.</summary>
    const float RowEm = 1, RowGapEm = 0.2f;

    int LayoutMatrix(in MathNode node, in MathLayoutContext ctx)
    {
        var (rows, cols) = (node.MatrixRows, node.MatrixCols);
        // BuildGrid reads its width from the first cell, so it needs a row. Without one the
        // delimiters are left out too.
        if (rows == 0) return AddEmptyKern();
        // The style is changed without InStyle, so the cells keep the font size of the matrix.
        var cellCtx = ctx.IsDisplay ? ctx with { style = MathStyle.Text } : ctx;
        var mark = children.count;
        for (var i = 0; i < rows * cols; i++)
        {
            // In a grid of 4 columns, cell 5 lies in column 5 % 4 = 1, which is odd and so a right
            // side.
            children.Add(new(node.MatrixAlignment == MatrixAlignmentStyle.Alternating && i % cols % 2 == 1
                ? LayoutRightSide(node.childStart + i, cellCtx) : LayoutNode(node.childStart + i, cellCtx)));
        }
        var grid = BuildGrid(PopChildren(mark), cols, node.MatrixAlignment, ctx);

        var (left, right) = node.MatrixDelimiter switch
        {
            MatrixDelimiterStyle.Parentheses => ('(', ')'),
            MatrixDelimiterStyle.Brackets => ('[', ']'),
            MatrixDelimiterStyle.Braces => ('{', '}'),
            MatrixDelimiterStyle.Vertical => ('|', '|'),
            MatrixDelimiterStyle.DoubleVertical => ('∥', '∥'),
            MatrixDelimiterStyle.Cases => ('{', '\0'),
            _ => ('\0', '\0'),
        };
        return WrapWithDelimiters(grid, left, right, ctx);
    }

    /// <summary>An equation goes on there: its sign stands apart from the left side as it would without the column.</summary>
    int LayoutRightSide(int cell, in MathLayoutContext ctx)
    {
        var group = nodes[cell];
        // Spacing goes between direct members of a group, so a cell that merely wraps a group is
        // opened by one level.
        if (Resolve(group.childStart) is { type: MathNodeType.Group } atoms) group = atoms;
        return LayoutGroup(group, ctx, previous: (int)MathAtomType.Ord);
    }

    /// <summary>With its middle on the axis.</summary>
    int BuildGrid(Span<Child> cells, int cols, MatrixAlignmentStyle alignment, in MathLayoutContext ctx)
    {
        var widths = cols <= 64 ? stackalloc float[cols] : new float[cols];
        // Stack memory need not be zeroed, and the maxima below start from zero.
        widths.Clear();
        for (var i = 0; i < cells.Length; i++) widths[i % cols] = Math.Max(widths[i % cols], buffer[cells[i].Box].width);

        // The box of a row takes the place of its first cell.
        for (var i = 0; i < cells.Length; i += cols) cells[i].Box = BuildMatrixRow(cells.Slice(i, cols), widths, alignment, ctx);

        // The start is taken after all rows are built, because a container owns the unbroken run
        // of boxes at the end of the buffer.
        var (start, total) = (buffer.Count, 0f);
        for (var i = 0; i < cells.Length; i += cols)
        {
            var (row, gap) = (Box(cells[i].Box), i == 0 ? 0 : RowGapEm * ctx.EmSize);
            Append(Kern(gap), row);
            total += gap + row.height + row.depth;
        }
        // With a total of 30 and the axis at 3, the height is 18 and the depth 12. The rows are
        // all padded to the same columns, so the width of the first serves for the grid.
        return AddContainer(MathBoxType.VBox, start, buffer[cells[0].Box].width, Math.Max(0, total / 2 + ctx.AxisHeight), Math.Max(0, total / 2 - ctx.AxisHeight));
    }

    int BuildMatrixRow(scoped ReadOnlySpan<Child> cells, scoped ReadOnlySpan<float> widths, MatrixAlignmentStyle alignment, in MathLayoutContext ctx)
    {
        var half = RowEm * ctx.EmSize / 2;
        // For an em of 10 and the axis at 3, a row starts with height 8 and depth 2.
        var (start, width, height, depth) = (buffer.Count, 0f, half + ctx.AxisHeight, half - ctx.AxisHeight);
        for (var col = 0; col < cells.Length; col++)
        {
            var cell = Box(cells[col].Box);
            var gap = col == 0 ? 0 : MatrixColumnGap(alignment, col - 1, ctx.EmSize);
            var slack = widths[col] - cell.width;
            var lead = alignment switch
            {
                MatrixAlignmentStyle.Centered => slack / 2,
                MatrixAlignmentStyle.Alternating when col % 2 == 0 => slack,
                _ => 0,
            };
            // Lead and remainder add up to the slack: in a column of 40 a centred cell of 30 gets
            // 5 on both sides, a left side of an equation 10 before it.
            Append(Kern(gap + lead), cell, Kern(slack - lead));
            (width, height, depth) = (width + gap + widths[col], Math.Max(height, cell.height), Math.Max(depth, cell.depth));
        }
        return AddContainer(MathBoxType.HBox, start, width, height, depth);
    }

    /// <summary>The two sides of an equation touch; two equations stand well apart.</summary>
    static float MatrixColumnGap(MatrixAlignmentStyle alignment, int precedingColumn, float emSize) =>
        alignment == MatrixAlignmentStyle.Alternating ? precedingColumn % 2 * 2 * emSize : emSize;
}
