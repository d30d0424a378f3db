namespace Halvane;

/// <summary>Glyphs of one font and direction. Those of a right-to-left run stand in the order they are seen.</summary>
public struct ShapedRun
{
    public TextRange range;
    public int glyphStart;
    public int glyphCount;
    public float width;
    public TextDirection direction;
    public byte bidiLevel;
    public byte language;
    public int fontId;
}
