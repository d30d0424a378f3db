namespace Halvane;

/// <summary>A cell in its table's geometry. Widths are in shaping units, heights in those of the shown size.</summary>
struct TableCellBox
{
    public TableCellSpec spec;

    /// <summary>The cell has text; one at the very end of the text may have none.</summary>
    public bool hasContent;

    // What the text asks for.
    public float minContent;
    public float maxContent;
    public float contentHeight;
    public float firstBaseline;

    // Where the table puts it.
    public float x;
    public float width;
    public float y;
    public float boxY;
    public float boxHeight;
}
