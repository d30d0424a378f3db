namespace Halvane;

/// <summary>Lines between two columns.</summary>
public struct TableVerticalRule
{
    public byte count;
    public bool dashed;
}

/// <summary>A line between two rows; lengths are in em.</summary>
public struct TableHorizontalRule
{
    /// <summary>The line stands above this row; with the number of rows, below the last.</summary>
    public int row;
    public int firstColumn;

    /// <summary>Negative for a line across the whole table.</summary>
    public int lastColumn;

    /// <summary>NaN for the table's own.</summary>
    public float thickness;
    public float trimStart;
    public float trimEnd;
    public float spaceAbove;
    public float spaceBelow;
    public bool dashed;

    /// <summary>The line makes room for itself instead of lying over the edge of a row.</summary>
    public bool takesSpace;
}

public struct TableRowSpec
{
    public LatexLength extraBelow;
    public bool header;
}
