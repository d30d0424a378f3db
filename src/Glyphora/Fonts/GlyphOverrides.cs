namespace Halvane;

/// <summary>What a font was told about single glyphs.</summary>
sealed class GlyphOverrides
{
    readonly Dictionary<uint, GlyphoraFont.GlyphOverride> byGlyph = [];

    public GlyphOverrides(IEnumerable<GlyphoraFont.GlyphOverride> overrides)
    {
        foreach (var one in overrides)
        {
            byGlyph[one.glyphIndex] = one;
            ChangesMetrics |= one.HasMetricChange;
        }
    }

    /// <summary>Some glyph is drawn in another size or place, or takes another width.</summary>
    public bool ChangesMetrics { get; }

    public float AdvanceScaleOf(uint glyph) => byGlyph.TryGetValue(glyph, out var found) && found.advanceScale > 0 ? found.advanceScale : 1;

    /// <summary>0 for the size that the font's glyphs get.</summary>
    public int TileSizeOf(uint glyph) => byGlyph.TryGetValue(glyph, out var found) ? Math.Max(0, found.tileSizeOverride) : 0;

    /// <summary>How a glyph's quad is scaled and moved; false when it isn't.</summary>
    public bool TryGetQuad(uint glyph, out float scale, out float offsetX, out float offsetY)
    {
        (scale, offsetX, offsetY) = (1, 0, 0);
        if (!byGlyph.TryGetValue(glyph, out var found)) return false;
        if (found.scale > 0) scale = found.scale;
        (offsetX, offsetY) = (found.offset.X, found.offset.Y);
        return scale != 1 || offsetX != 0 || offsetY != 0;
    }
}
