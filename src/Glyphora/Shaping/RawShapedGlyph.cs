namespace Halvane;

/// <summary>A glyph as the shaping engine gives it, in font units.</summary>
struct RawShapedGlyph
{
    public int glyphId;
    /// <summary>Index of its character in the context.</summary>
    public int cluster;
    public int xAdvance, yAdvance, xOffset, yOffset;
    /// <summary>Bit 0: the text can't be cut here without shaping it anew.</summary>
    public int flags;
}
