namespace Halvane;

/// <summary>One line: line breaking sets what it holds, layout where it stands.</summary>
public struct TextLine
{
    public TextRange range;
    public int runStart;
    public int runCount;
    public int glyphStart;
    public int glyphCount;

    /// <summary>The width of the content, without the white space that ends the line.</summary>
    public float width;

    public float widthPx;
    public float trailingWhitespace;
    public byte paragraphBaseLevel;
    public HorizontalAlignment alignment;
    public float startMargin;
    public float baseline;
    public float top;
    public float bottom;
    public float boxLeft;
    public float boxWidth;
    public float advance;

    /// <summary>The frame that the line stands in; negative for the text's own flow.</summary>
    public int frame;

    public float boxAbove;
    public float boxBelow;
    public float frameBaseline;
    public float overReserve;
    public float underReserve;
    public float gap;
    public bool endedByMandatoryBreak;

    public readonly bool IsRtl => (paragraphBaseLevel & 1) != 0;
}
