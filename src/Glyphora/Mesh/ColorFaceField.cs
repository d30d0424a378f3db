namespace Halvane;

/// <summary>The distance field of a colour glyph's outline, which effects such as shadows need.</summary>
struct ColorFaceField
{
    public int handle;

    /// <summary>In em.</summary>
    public float glyphH;
    public float aspect;

    /// <summary>How much of the glyph's quad is room around its picture, on each side.</summary>
    public float padFracX, padFracY;
    public byte padTier;
    public long key;
    public long fieldVarHash;
    public uint glyphIndex;
    public GlyphoraFont.Core font;
}
