/*
 * Stacks a table's rows and the bands for its horizontal lines, stands the cells in them and turns
 * the rules into lines to draw. Band i lies above row i and one more closes the table, so there is
 * a band more than there are rows. Place runs once Arrange has set the widths and the text is
 * broken into lines, since it reads contentHeight and firstBaseline of the cells. It leaves tops
 * and heights in rows, bands and horizontalRules, which CollectRules combines with the column
 * edges. Begin clears isPlaced, and until Place has run again CollectRules yields nothing.
 */
namespace Halvane;

partial class TableGeometry
{
    struct Row
    {
        /// <summary>
        /// The height can exceed above plus below: cells that aren't on the baseline, extra room
        /// and cells of several rows add to it.
        /// </summary>
        public float top, height;

        /// <summary>The parts above and below the baseline that the cells share.</summary>
        public float above, below;
        /// <summary>
        /// Already part of the height; kept so that PlaceCells can leave it out when it aligns a
        /// cell.
        /// </summary>
        public float extraBelow;
    }

    /// <summary>The room for horizontal lines above a row, or below the last.</summary>
    struct Band
    {
        /// <summary>
        /// The top counts from the table's top, but the joins below count from the band's own top.
        /// </summary>
        public float top, height;

        /// <summary>Where vertical lines from the row above and from the row below meet a horizontal one; NaN where they don't.</summary>
        public float joinAbove, joinBelow;
    }

    /// <summary>
    /// These arrays only grow and are used again for the next table, so loops must stop at the
    /// counts of spec, not at Length.
    /// </summary>
    Row[] rows = [];
    Band[] bands = [];
    (float Top, float Thickness)[] horizontalRules = [];

    public float Height { get; private set; }

    /// <summary>The line of the text around it that the table stands on, from its top.</summary>
    public float Baseline { get; private set; }

    /// <summary>
    /// With 3 rows, a rule for row 5 falls into band 3, below the last row; a negative row gives
    /// band 0.
    /// </summary>
    int BandOf(in TableHorizontalRule rule) => Math.Clamp(rule.row, 0, spec.RowCount);
    /// <summary>
    /// The cast turns a negative row into a huge number, so one comparison rejects both ends.
    /// </summary>
    bool IsInTable(TableCellSpec cell) => (uint)cell.row < (uint)spec.RowCount;
    /// <summary>
    /// Inclusive, and cut off at the table's end: a cell in row 2 that spans 4 rows of a table of 4
    /// ends in row 3. A span of 0 counts as 1.
    /// </summary>
    int LastRow(TableCellSpec cell) => Math.Min(spec.RowCount - 1, cell.row + Math.Max(1, cell.rowSpan) - 1);

    public void Place(float em, float lineHeight)
    {
        if (rows.Length < spec.RowCount) rows = new Row[spec.RowCount];
        if (bands.Length <= spec.RowCount) bands = new Band[spec.RowCount + 1];
        if (horizontalRules.Length < spec.horizontalRules.Length) horizontalRules = new (float, float)[spec.horizontalRules.Length];
        // Only what the stretch adds to a line; at a stretch of 1 it is 0.
        var strut = lineHeight * (spec.arrayStretch - 1);
        var (above, below) = (strut * StrutAbove, strut * StrutBelow);

        // The order matters: spanned rows count the bands between them as room, stacking needs the
        // final heights, and the baseline and the cells need the tops.
        MeasureRows(em, lineHeight, above, below);
        PlaceRules(em);
        GrowSpannedRows(above + below);
        StackRows();
        // The count is tested first, as an empty table has no row to read. In the centred case, a
        // height of 40 at an em of 20 gives 5 + 20 = 25, which puts the centre 5 above the
        // baseline.
        Baseline = spec.RowCount == 0 ? MathAxis * em + Height / 2 : spec.verticalPosition switch
        {
            TableCellVerticalAlign.Top => rows[0].top + rows[0].above,
            TableCellVerticalAlign.Bottom => rows[spec.RowCount - 1].top + rows[spec.RowCount - 1].above,
            _ => MathAxis * em + Height / 2,
        };
        PlaceCells(above, below);
        isPlaced = true;
    }

    void MeasureRows(float em, float lineHeight, float above, float below)
    {
        for (var i = 0; i < spec.RowCount; i++)
        {
            var extra = spec.rows[i].extraBelow;
            rows[i] = new() { extraBelow = extra.relative ? 0 : extra.value * em };
        }
        foreach (ref readonly var cell in Cells)
        {
            // Cells of several rows wait for GrowSpannedRows, which needs the heights found here.
            if (!cell.hasContent || !IsInTable(cell.spec) || LastRow(cell.spec) > cell.spec.row) continue;
            ref var row = ref rows[cell.spec.row];
            if (ColumnOf(cell.spec).verticalAlign != TableCellVerticalAlign.Baseline) row.height = Math.Max(row.height, above + cell.contentHeight + below);
            else
            {
                // Both parts are maximised on their own, so a row can be higher than each of its
                // cells: 8 above and 2 below beside 5 and 6 make 8 + 6 = 14.
                row.above = Math.Max(row.above, above + cell.firstBaseline);
                row.below = Math.Max(row.below, below + cell.contentHeight - cell.firstBaseline);
            }
        }
        foreach (ref var row in rows.AsSpan(0, spec.RowCount))
        {
            var height = Math.Max(row.above + row.below, row.height);
            // A row without any height from its cells gets one stretched line. Negative extra room
            // pulls the next row closer, but never makes the height negative.
            row.height = Math.Max(0, (height > 0 ? height : lineHeight * spec.arrayStretch) + row.extraBelow);
        }
    }

    void PlaceRules(float em)
    {
        bands.AsSpan(0, spec.RowCount + 1).Fill(new() { joinAbove = float.NaN, joinBelow = float.NaN });
        for (var i = 0; i < spec.horizontalRules.Length; i++)
        {
            ref readonly var rule = ref spec.horizontalRules[i];
            ref var band = ref bands[BandOf(rule)];
            var thickness = (float.IsNaN(rule.thickness) ? ruleWidth : rule.thickness) * em;
            float top;
            if (rule.takesSpace)
            {
                top = band.height + rule.spaceAbove * em;
                band.height = top + thickness + rule.spaceBelow * em;
                var isFull = rule.lastColumn < 0 && thickness > 0;
                // Lines from the row above run through a full rule only if it starts right at the
                // band's top. Lines from below reach up to the last rule, if no space follows it.
                // Two rules of thickness 1 with 2 between them give tops 0 and 3, joinBelow 1 and
                // joinAbove 3, so the gap stays open.
                if (isFull && top <= 0) band.joinBelow = top + thickness;
                band.joinAbove = isFull && rule.spaceBelow <= 0 ? top : float.NaN;
            }
            // A line without room of its own lies on the edge of the row above, beside others of its kind.
            else if (i > 0 && BandOf(spec.horizontalRules[i - 1]) == BandOf(rule)) top = horizontalRules[i - 1].Top;
            else top = BandOf(rule) == 0 ? 0 : band.height - thickness;
            horizontalRules[i] = (top, thickness);
        }
    }

    /// <summary>A cell higher than its rows makes the last of them higher.</summary>
    void GrowSpannedRows(float strut)
    {
        var longestSpan = 1;
        foreach (ref readonly var cell in Cells)
            if (cell.hasContent && IsInTable(cell.spec)) longestSpan = Math.Max(longestSpan, LastRow(cell.spec) - cell.spec.row + 1);
        // Shorter spans go first, so that a longer one finds the growth they caused and adds only
        // what is still missing.
        for (var span = 2; span <= longestSpan; span++)
            foreach (ref readonly var cell in Cells)
            {
                if (!cell.hasContent || !IsInTable(cell.spec) || LastRow(cell.spec) - cell.spec.row + 1 != span) continue;
                var last = LastRow(cell.spec);
                var room = rows[cell.spec.row].height;
                // Just the bands inside the span count. Rows of 10 and 12 around a band of 1 offer
                // 23; a cell that needs 30 adds 7 to the last row.
                for (var row = cell.spec.row + 1; row <= last; row++) room += bands[row].height + rows[row].height;
                rows[last].height += Math.Max(0, strut + cell.contentHeight - room);
            }
    }

    void StackRows()
    {
        Height = 0;
        for (var i = 0; i <= spec.RowCount; i++)
        {
            bands[i].top = Height;
            Height += bands[i].height;
            // The last band has no row below it.
            if (i == spec.RowCount) return;
            rows[i].top = Height;
            Height += rows[i].height;
        }
    }

    void PlaceCells(float above, float below)
    {
        foreach (ref var cell in Cells)
        {
            if (!cell.hasContent || !IsInTable(cell.spec)) continue;
            ref readonly var first = ref rows[cell.spec.row];
            ref readonly var last = ref rows[LastRow(cell.spec)];
            cell.boxY = first.top;
            cell.boxHeight = last.top + last.height - first.top;
            // Extra room below the last row isn't for aligning in; a negative one has already
            // shortened the box.
            var room = cell.boxHeight - Math.Max(0, last.extraBelow);
            cell.y = first.top + (cell.spec.rowSpan > 1 ? cell.spec.rowSpanAlign : ColumnOf(cell.spec).verticalAlign) switch
            {
                TableCellVerticalAlign.Top => above,
                TableCellVerticalAlign.Middle => (room - cell.contentHeight) / 2,
                TableCellVerticalAlign.Bottom => room - below - cell.contentHeight,
                _ => first.above - cell.firstBaseline,
            };
        }
    }

    /// <summary>Fills the list with the table's lines, the horizontal ones first.</summary>
    public void CollectRules(float em, bool isRtl, List<TableRuleLine> lines)
    {
        lines.Clear();
        if (!isPlaced) return;
        for (var i = 0; i < spec.horizontalRules.Length; i++)
        {
            ref readonly var rule = ref spec.horizontalRules[i];
            var (top, thickness) = horizontalRules[i];
            if (thickness <= 0) continue;
            var (start, end) = (0f, Width);
            // A negative lastColumn means the whole width. Otherwise columns beyond the table are
            // cut off, and a last one before the first is raised to it.
            if (rule.lastColumn >= 0)
            {
                var first = Math.Min(rule.firstColumn, spec.ColumnCount - 1);
                ref readonly var last = ref columns[Math.Max(first, Math.Min(rule.lastColumn, spec.ColumnCount - 1))];
                (start, end) = (columns[first].left, last.left + last.width);
            }
            (start, end) = (start + rule.trimStart * em, end - rule.trimEnd * em);
            if (start >= end) continue;
            // Mirroring swaps the ends, so start stays the smaller: 10 to 30 in a width of 100
            // becomes 70 to 90.
            if (isRtl) (start, end) = (Width - end, Width - start);
            lines.Add(new(false, start, end, bands[BandOf(rule)].top + top, thickness));
        }

        var strokes = CountStrokes();
        if (strokes is null) return;
        for (var boundary = 0; boundary <= spec.ColumnCount; boundary++)
            for (var row = 0; row < spec.RowCount;)
            {
                var count = strokes[row, boundary];
                var first = row++;
                // Rows that touch share one line.
                while (row < spec.RowCount && strokes[row, boundary] == count && bands[row].height <= 0) row++;
                if (count > 0) AddVerticalLines(boundary, first, row - 1, count, em, isRtl, lines);
            }
    }

    void AddVerticalLines(int boundary, int firstRow, int lastRow, int count, float em, bool isRtl, List<TableRuleLine> lines)
    {
        // The band above the first row and the one below the last decide how far the lines reach
        // beyond their rows; NaN ends them at the row's edge.
        var (joinAbove, joinBelow) = (bands[firstRow].joinAbove, bands[lastRow + 1].joinBelow);
        var top = float.IsNaN(joinAbove) ? rows[firstRow].top : bands[firstRow].top + joinAbove;
        var bottom = rows[lastRow].top + rows[lastRow].height + (float.IsNaN(joinBelow) ? 0 : joinBelow);
        var edge = boundary == 0 ? 0 : columns[boundary - 1].left + columns[boundary - 1].width;
        // Without room of their own, the lines stand around the edge.
        var start = gridWidth[boundary] > 0 ? edge : edge - StrokeSpan(count, em) / 2;
        for (var i = 0; i < count; i++)
        {
            // This is the middle of the line, so mirroring it needs no correction for the
            // thickness.
            var x = start + (i * (ruleWidth + DoubleRuleSep) + ruleWidth / 2) * em;
            lines.Add(new(true, top, bottom, isRtl ? Width - x : x, ruleWidth * em));
        }
    }

    /// <summary>The vertical lines beside each cell, by row and boundary; null when there are none.</summary>
    byte[,]? CountStrokes()
    {
        byte[,]? strokes = null;
        foreach (ref readonly var cell in Cells)
        {
            // Cells without text count too, so that lines go on beside them.
            if (!IsInTable(cell.spec)) continue;
            var (first, after) = (cell.spec.column, LastColumn(cell.spec) + 1);
            // An inner boundary is left to the cell before it; only column 0 also brings its left
            // one. A cell with a spanSpec brings its own on both sides. Boundaries that a wide
            // cell covers get nothing from it.
            var (left, right) = cell.spec.spanSpec is null
                ? (first == 0 ? spec.verticalRules[0].count : (byte)0, spec.verticalRules[after].count)
                : (cell.spec.spanLeftRule.count, cell.spec.spanRightRule.count);
            if (left == 0 && right == 0) continue;
            strokes ??= new byte[spec.RowCount, spec.ColumnCount + 1];
            // Neighbours may both name a boundary: the greater count holds, they don't add up.
            strokes[cell.spec.row, first] = Math.Max(strokes[cell.spec.row, first], left);
            strokes[cell.spec.row, after] = Math.Max(strokes[cell.spec.row, after], right);
        }
        return strokes;
    }
}
