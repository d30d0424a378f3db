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
}
