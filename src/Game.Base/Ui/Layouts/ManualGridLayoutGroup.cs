/*
 * Lays children out in cells of one fixed size, which makes the size of the whole block known
 * before any child is laid out. AssignWidths counts columns and rows, fits the group to the block
 * where asked and gives children their widths; the base class then lets them lay themselves out,
 * and FinishRecalculate sets heights and positions from the same cached counts.
 */
using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Layouts;

/// <summary>What is given of a grid's number of columns and rows.</summary>
public enum GridConstraint
{
    /// <summary>As many as fit along the axis that is filled first.</summary>
    Flexible = 0,
    FixedColumnCount = 1,
    FixedRowCount = 2,
}

/// <summary>Children in equal cells.</summary>
public sealed class ManualGridLayoutGroup : ManualLayoutGroup
{
    /// <summary>
    /// Set by AssignWidths and read by FinishRecalculate in the same pass; BlockSize is meaningful
    /// only after they are set.
    /// </summary>
    int m_cachedColumns, m_cachedRows;

    public Vector2 CellSize { get; set; } = new(100);

    /// <summary>Room between columns and between rows.</summary>
    public Vector2 Spacing { get; set; }

    public GridConstraint Constraint { get; set; }
    public int ConstraintCount { get; set => field = Math.Max(value, 1); } = 1;

    /// <summary>The corner where filling begins: one of <see cref="Anchor"/>'s.</summary>
    public Vector2 StartCorner { get; set; } = Anchor.TopLeft;

    /// <summary>Fills a column first, and not a row.</summary>
    public bool FillsColumns { get; set; }

    /// <summary>Where all cells together sit in the rectangle.</summary>
    public Vector2 ChildAlignment { get; set; } = Anchor.TopLeft;

    /// <summary>Puts the cells of a last line that is not full into its middle.</summary>
    public bool CenterIncompleteLastLine { get; set; }

    Vector2 Step => CellSize + Spacing;

    public (int Columns, int Rows) ComputeGridDimensions(int childCount)
    {
        if (childCount < 1) return default;
        var (isFlexible, hasRows) = (Constraint == GridConstraint.Flexible, Constraint == GridConstraint.FixedRowCount);
        if (isFlexible) hasRows = FillsColumns;
        // At least 1, so the division below is sound; a flexible count never exceeds the children,
        // whereas a fixed one may leave empty columns or rows.
        var given = isFlexible ? Math.Min(CountThatFits(hasRows ? 1 : 0), childCount) : ConstraintCount;
        // Rounds up: 10 children in 4 columns need (10 + 3) / 4 = 3 rows.
        var other = (childCount + given - 1) / given;
        return hasRows ? (other, given) : (given, other);
    }

    /// <summary>
    /// Keeps children from laying themselves out before they have the width of their cell.
    /// </summary>
    private protected override bool AssignsWidthTo(ChildLayout child) => true;

    private protected override void AssignWidths(IReadOnlyList<ChildLayout> children)
    {
        // An empty grid keeps its size and its former counts.
        if (children.Count == 0) return;
        (m_cachedColumns, m_cachedRows) = ComputeGridDimensions(children.Count);
        var size = BlockSize + Padding.Sum;
        for (var axis = 0; axis < 2; axis++)
            if (Sizing(axis) == ManualSizingMode.FitContent) Rect.SetLength(axis, Clamp(axis, size[axis]));
        foreach (var child in children)
        {
            Center(child.Rect, 0);
            Center(child.Rect, 1);
            child.Rect.SetLength(0, Math.Max(CellSize.X - child.Margins.Sum.X, 0));
        }
    }

    private protected override void FinishRecalculate(IReadOnlyList<ChildLayout> children)
    {
        if (children.Count == 0) return;
        var free = Rect.Size - Padding.Sum - BlockSize;
        // Centre of the lower left cell, measured from the middle of the group. With a width of
        // 500, no padding, four cells of 100 and gaps of 20, the block is 460 wide and 40 are
        // free: an alignment of 0 gives -250 + 50 = -200, one of 0.5 gives -180.
        var first = new Vector2(Padding.Left, Padding.Bottom) - Rect.Size / 2 + free * ChildAlignment + CellSize / 2;
        var perLine = FillsColumns ? m_cachedRows : m_cachedColumns;
        var lastLine = (children.Count - 1) / perLine;
        var missing = perLine * (lastLine + 1) - children.Count;
        var isRight = StartCorner.X > 0.5f;
        var isUpper = StartCorner.Y > 0.5f;
        for (var i = 0; i < children.Count; i++)
        {
            var (line, place) = (i / perLine, (float)(i % perLine));
            // With 10 children at 4 to a line, 2 are missing, so the last two move from places 0
            // and 1 to 1 and 2. An odd number shifts by half a cell, hence the float.
            if (CenterIncompleteLastLine && line == lastLine) place += missing / 2f;
            var cell = FillsColumns ? new Vector2(line, place) : new Vector2(place, line);
            // Cells count from the lower left, so another starting corner mirrors the index: of 4
            // columns, 0 becomes 3.
            if (isRight) cell.X = m_cachedColumns - 1 - cell.X;
            if (isUpper) cell.Y = m_cachedRows - 1 - cell.Y;

            var (rect, margins) = (children[i].Rect, children[i].Margins);
            var size = Vector2.Max(CellSize - margins.Sum, Vector2.Zero);
            // Height waits until now because the child's own layout may have changed it.
            rect.SetLength(1, size.Y);
            // Uneven margins push the child off the cell's centre by half their difference, and
            // the last term makes up for a pivot that is not in its middle.
            rect.AnchoredPosition = first + Step * cell + new Vector2(margins.Left - margins.Right, margins.Bottom - margins.Top) / 2
                + size * (rect.Pivot - new Vector2(0.5f));
        }
    }

    /// <summary>
    /// Each step includes a gap, so the one after the last cell is taken off again.
    /// </summary>
    Vector2 BlockSize => new Vector2(m_cachedColumns, m_cachedRows) * Step - Spacing;

    int CountThatFits(int axis)
    {
        // The extra gap stands for the one the last cell does not need: (500 + 20) / 120 gives 4.
        // A step below 1 counts as 1, which avoids dividing by zero.
        var count = (Rect.Size[axis] - Padding.Sum[axis] + Spacing[axis]) / Math.Max(Step[axis], 1);
        return float.IsFinite(count) ? Math.Max((int)count, 1) : 1;
    }
}
