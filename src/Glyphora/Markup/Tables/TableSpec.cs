namespace Halvane;

/// <summary>One table as it was written: what its layout needs beside the text of the cells.</summary>
public sealed class TableSpec
{
    public TableColumnSpec[] columns = [];

    /// <summary>The lines before each column, and one more entry for those after the last.</summary>
    public TableVerticalRule[] verticalRules = [];

    /// <summary>From top to bottom.</summary>
    public TableHorizontalRule[] horizontalRules = [];

    /// <summary>In the order in which they are shown.</summary>
    public TableRowSpec[] rows = [];
    public LatexLength declaredWidth;
    public bool hasDeclaredWidth;
    public HorizontalAlignment? placement;

    /// <summary>Which part of the table stands on the baseline around it.</summary>
    public TableCellVerticalAlign verticalPosition = TableCellVerticalAlign.Middle;

    /// <summary>A factor for the height of rows.</summary>
    public float arrayStretch = 1;

    /// <summary>What could not be read; null when there is nothing.</summary>
    public IReadOnlyList<string>? warnings;

    public int ColumnCount => columns.Length;
    public int RowCount => rows.Length;

    /// <summary>The same table with only some of its rows, and the lines beside them.</summary>
    /// <param name="kept">The rows, from top to bottom.</param>
    internal TableSpec Part(List<int> kept)
    {
        var part = (TableSpec)MemberwiseClone();
        part.rows = [.. kept.Select(row => rows[row])];
        part.horizontalRules = [.. horizontalRules.Select(rule => rule with { row = PlaceOf(rule.row) }).Where(static rule => rule.row >= 0)];
        return part;

        // Above a row that is there, or below one.
        int PlaceOf(int row) => kept.BinarySearch(row) is >= 0 and var above ? above : kept.BinarySearch(row - 1) is >= 0 and var below ? below + 1 : -1;
    }
}
