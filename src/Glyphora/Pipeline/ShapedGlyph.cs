namespace Halvane;

/// <summary>One glyph as the shaper placed it, in pixels at the shaping size.</summary>
public struct ShapedGlyph
{
    public const int NoGlyph = -1;

    public int glyphId;

    /// <summary>The code point that the glyph's cluster starts with.</summary>
    public int cluster;

    public float advanceX;
    public float advanceY;
    public float offsetX;
    public float offsetY;
}
