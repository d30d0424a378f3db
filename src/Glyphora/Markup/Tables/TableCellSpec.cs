namespace Halvane;

/// <summary>A cell or a caption of a table: handed to the modifier with the range of its text.</summary>
public sealed class TableCellSpec
{
    public TableSpec? table;
    public int row;
    public int column;
    public int columnSpan = 1;
    public int rowSpan = 1;
    public bool isCaption;

    /// <summary>Takes the place of the column's own specification in a cell that spans several.</summary>
    public TableColumnSpec? spanSpec;
    public TableVerticalRule spanLeftRule;
    public TableVerticalRule spanRightRule;

    /// <summary>Set inside the cell; goes before that of the column.</summary>
    public HorizontalAlignment? align;

    /// <summary>Where a cell of several rows stands in them.</summary>
    public TableCellVerticalAlign rowSpanAlign = TableCellVerticalAlign.Middle;

    /// <summary>The same cell in another table.</summary>
    internal TableCellSpec In(TableSpec other, int otherRow)
    {
        var cell = (TableCellSpec)MemberwiseClone();
        (cell.table, cell.row) = (other, otherRow);
        return cell;
    }
}
