namespace Halvane;

public enum TableColumnKind : byte
{
    /// <summary>As wide as its content.</summary>
    Auto,
    Fixed,

    /// <summary>Takes a share of the room that is left.</summary>
    Flex,
}

public enum TableCellVerticalAlign : byte
{
    Baseline, Top, Middle, Bottom,
}

public struct TableColumnSpec
{
    public TableColumnKind kind;
    public HorizontalAlignment align;

    /// <summary>The column wraps like a paragraph and is aligned like one.</summary>
    public bool paragraphAlign;
    public TableCellVerticalAlign verticalAlign;

    /// <summary>The width of a fixed column, without its padding.</summary>
    public LatexLength width;
    public float flexWeight;

    /// <summary>In em; NaN for the table's own.</summary>
    public float padStart;
    public float padEnd;

    public static TableColumnSpec Auto(HorizontalAlignment align) => new() { align = align, padStart = float.NaN, padEnd = float.NaN };
}
