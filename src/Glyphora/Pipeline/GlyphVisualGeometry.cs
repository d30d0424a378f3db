namespace Halvane;

/// <summary>How one glyph was drawn.</summary>
public readonly struct GlyphVisualGeometry(int positionedGlyphIndex, int cluster, bool isVirtual, in GlyphFace source, in GlyphFace final)
{
    /// <summary>Its place among the text's glyphs followed by the injected ones.</summary>
    public readonly int positionedGlyphIndex = positionedGlyphIndex;
    public readonly int cluster = cluster;
    public readonly bool isVirtual = isVirtual;
    public readonly GlyphFaceTransform transform = new(source, final);
}
