namespace Halvane;

/// <summary>Whole paragraphs inside a <see cref="LayoutBlock"/> that are broken at a width of their own: a cell of a table.</summary>
struct LayoutFrame
{
    public int block;
    public int cpStart, cpEnd;
    public float minContent, maxContent;

    /// <summary>In the block, set by its owner.</summary>
    public float x, width;
    public int lineStart, lineCount;
    public float contentHeight, firstBaseline, lastBaseline;

    /// <summary>In the block, set by its owner: where the content begins, and the box around it.</summary>
    public float y, boxY, boxHeight;

    /// <summary>Where it stands in the text's box.</summary>
    public float left, right, top;
}
