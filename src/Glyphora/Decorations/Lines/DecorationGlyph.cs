namespace Halvane;

/// <summary>A glyph in the atlas that lines are made of, at the size of a text.</summary>
/// <param name="Font">Its font.</param>
/// <param name="VarHash">The instance of that font.</param>
/// <param name="Index">Its number there.</param>
/// <param name="Entry">Its place in the atlas.</param>
/// <param name="MetricsFactor">Pixels for an em.</param>
readonly record struct DecorationGlyph(GlyphoraFont.Core Font, long VarHash, uint Index, GlyphAtlas.GlyphEntry Entry, float MetricsFactor)
{
    /// <summary>What a quad shows beyond the glyph's box, in glyph heights.</summary>
    public const float Pad = 0.02f;

    /// <summary>The ends of a line take so much of the glyph's width each.</summary>
    const float CapShare = 0.2f;

    /// <summary>In em.</summary>
    public float Height => Entry.metrics.height / Font.UnitsPerEm;

    /// <summary>The width, in glyph heights, as are the places below.</summary>
    public float Aspect { get; init; } = Entry.metrics.width / Entry.metrics.height;

    public (float From, float To) Whole => (-Pad, Aspect + Pad);
    public (float From, float To) LeftCap => (-Pad, CapShare * Aspect);
    public (float From, float To) Middle => (Aspect / 2, Aspect / 2);
    public (float From, float To) RightCap => ((1 - CapShare) * Aspect, Aspect + Pad);
    public float CapWidthPerThickness => CapShare * Aspect + Pad;

    public float SnapStep => GlyphoraMeshGenerator.PixelSnapStep(Font, MetricsFactor);

    /// <summary>The font that a text takes a character from.</summary>
    public static GlyphoraFont.Core? FontFor(GlyphoraFontProvider fonts, uint codepoint) =>
        fonts.GetFont(fonts.FindFontForCodepoint((int)codepoint));

    /// <summary>Null until the glyph is in the atlas. From then on the mesh keeps it there.</summary>
    public static DecorationGlyph? Find(GlyphoraMeshGenerator generator, GlyphoraFontProvider fonts, uint codepoint, long? varHash = null)
    {
        if (FontFor(fonts, codepoint) is not { } font || font.GetGlyphIndexForUnicode(codepoint) is not (> 0 and var index)) return null;
        var variation = varHash ?? font.DefaultVarHash48;
        var key = GlyphAtlas.MakeKey(variation, index);
        if (!GlyphAtlas.GetInstance(generator.RenderMode).TryGetEntry(key, out var entry) || entry is not { HasTile: true, metrics.height: > 0 })
            return null;
        generator.TrackGlyphKey(key);
        return new(font, variation, index, entry, fonts.MetricScale(font, generator.FontSize) * font.UnitsPerEm);
    }
}
