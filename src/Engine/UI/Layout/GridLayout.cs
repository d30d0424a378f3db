using System.Numerics;

namespace Zarnock.Engine.UI;

/// <summary>Sets its children in cells of one size, line by line from a corner.</summary>
public sealed class GridLayout : LayoutGroup
{
    Vector2 m_cellSize = new(100), m_spacing, m_startCorner = Anchor.TopLeft;
    int m_startAxis, m_columns, m_rows;

    public Vector2 CellSize { get => m_cellSize; set => Change(ref m_cellSize, value); }
    public Vector2 Spacing { get => m_spacing; set => Change(ref m_spacing, value); }

    /// <summary>Where the first child goes: one of the four corners of <see cref="Anchor"/>.</summary>
    public Vector2 StartCorner { get => m_startCorner; set => Change(ref m_startCorner, value); }

    /// <summary>Which way a line runs: 0 along the width, 1 along the height.</summary>
    public int StartAxis { get => m_startAxis; set => Change(ref m_startAxis, value); }

    /// <summary>A fixed number of columns, or 0 for as many as fit.</summary>
    public int Columns { get => m_columns; set => Change(ref m_columns, value); }

    /// <summary>A fixed number of rows, or 0 for as many as needed.</summary>
    public int Rows { get => m_rows; set => Change(ref m_rows, value); }

    protected override LayoutLength MeasureItems(int axis)
    {
        var (min, preferred) = (0, 0);
        if (axis == 0)
        {
            min = preferred = m_columns > 0 ? m_columns : m_rows > 0 ? CeilDivide(Items.Count, m_rows) : 0;
            // Free to choose, a grid likes to be square and can do with one column.
            if (m_columns <= 0 && m_rows <= 0) (min, preferred) = (1, (int)MathF.Ceiling(MathF.Sqrt(Items.Count)));
        }
        else
        {
            min = preferred = m_columns > 0 ? CeilDivide(Items.Count, m_columns) : m_rows > 0 ? m_rows : CeilDivide(Items.Count, FittingCells(0));
        }
        return new(LengthOf(min, axis), LengthOf(preferred, axis), -1);
    }

    public override void ArrangeLayout(int axis)
    {
        var columns = m_columns > 0 ? m_columns : m_rows > 0 ? CeilDivide(Items.Count, m_rows) : FittingCells(0);
        var rows = m_rows > 0 && m_columns <= 0 ? m_rows : m_columns > 0 ? CeilDivide(Items.Count, m_columns) : FittingCells(1);
        var perLine = Math.Max(m_startAxis == 0 ? columns : rows, 1);
        var lines = CeilDivide(Items.Count, perLine);
        var used = m_startAxis == axis ? Math.Min(perLine, Items.Count) : lines;
        var start = StartOf(axis, LengthOf(used, axis) - Padding.Sum[axis]);
        var isFromFarEnd = axis == 0 ? m_startCorner.X > 0.5f : m_startCorner.Y < 0.5f;

        for (var i = 0; i < Items.Count; i++)
        {
            var cell = m_startAxis == axis ? i % perLine : i / perLine;
            if (isFromFarEnd) cell = used - 1 - cell;
            PlaceItem(Items[i], axis, start + cell * (m_cellSize[axis] + m_spacing[axis]), m_cellSize[axis]);
        }
    }

    float LengthOf(int cells, int axis) =>
        Padding.Sum[axis] + Math.Max(0, cells * (m_cellSize[axis] + m_spacing[axis]) - m_spacing[axis]);

    int FittingCells(int axis)
    {
        var step = m_cellSize[axis] + m_spacing[axis];
        // A thousandth forgives the rounding of a width that was computed from the number of cells.
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)((Rect.Size[axis] - Padding.Sum[axis] + m_spacing[axis] + 0.001f) / step));
    }

    static int CeilDivide(int count, int by) => by <= 0 ? count : (count + by - 1) / by;
}
