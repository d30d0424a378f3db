namespace Halvane;

/// <summary>How one glyph was drawn.</summary>
public readonly struct GlyphVisualGeometry(
    int positionedGlyphIndex, int cluster, bool isVirtual, in GlyphFace source, in GlyphFace final, float enlargement = 1)
{
    /// <summary>Its place among the text's glyphs followed by the injected ones.</summary>
    public readonly int positionedGlyphIndex = positionedGlyphIndex;
    public readonly int cluster = cluster;
    public readonly bool isVirtual = isVirtual;

    /// <summary>How much of the transform the layout knows already: its widths hold the size of the text.</summary>
    public readonly float enlargement = enlargement;

    public readonly GlyphFaceTransform transform = new(source, final);
}
