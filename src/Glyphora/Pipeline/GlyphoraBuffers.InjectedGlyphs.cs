namespace Halvane;

// Glyphs that stand for no character of the text.
partial class GlyphoraBuffers
{
    /// <summary>Has a character put into the atlas.</summary>
    public void RequestVirtualCodepoint(uint codepoint)
    {
        if (!virtualCodepoints.Span.Contains(codepoint)) virtualCodepoints.Add(codepoint);
    }

    /// <summary>Has a glyph put into the atlas, with the most room that was asked for.</summary>
    public void RequestVirtualGlyph(int fontId, uint glyphId, byte fieldExtent)
    {
        foreach (ref var known in virtualGlyphs.Span)
        {
            if (known.fontId != fontId || known.glyphId != glyphId) continue;
            known.fieldExtent = Math.Max(known.fieldExtent, fieldExtent);
            return;
        }
        virtualGlyphs.Add(new() { fontId = fontId, glyphId = glyphId, fieldExtent = fieldExtent });
    }

    /// <summary>Where the pen stood for a glyph of the text, before shaping moved the glyph from there.</summary>
    public System.Numerics.Vector2 PenOf(in PositionedGlyph glyph, float fontSize)
    {
        var (shaped, scale) = (shapedGlyphs[glyph.shapedGlyphIndex], GetGlyphScale(fontSize));
        return new(glyph.x - scale * shaped.offsetX, glyph.y + scale * shaped.offsetY);
    }

    /// <summary>Draws a glyph in the cell of another one, in the size that modifiers give to the letter there.</summary>
    public void AddVirtualGlyph(in InjectedGlyph glyph, in PositionedGlyph cell, float x, float y, float scale) =>
        AddVirtualGlyph(glyph, cell.cluster, x, y, cell.left, cell.top, cell.right, cell.bottom, scale);

    public void AddVirtualGlyph(in InjectedGlyph glyph, int cluster, float x, float y) =>
        AddVirtualGlyph(glyph, cluster, x, y, x, y, x + glyph.Advance, y, 1);

    void AddVirtualGlyph(in InjectedGlyph glyph, int cluster, float x, float y, float left, float top, float right, float bottom, float scale) =>
        virtualPositionedGlyphs.Add(new()
        {
            glyphId = (int)glyph.GlyphIndex, cluster = cluster, x = x, y = y, scale = scale, fontId = glyph.FontId, shapedGlyphIndex = ShapedGlyph.NoGlyph,
            left = left, top = top, right = right, bottom = bottom,
        });

    /// <summary>
    /// Finds a glyph for a character in the font of its surroundings, else in the one that the text's fonts have for it. Emoji fonts have digits and
    /// dots of their own, which no text is written in.
    /// </summary>
    public bool TryResolveInjectedGlyph(GlyphoraFontProvider? fontProvider, int codepoint, int cluster, float fontSize, out InjectedGlyph glyph)
    {
        glyph = default;
        if (fontProvider is null) return false;
        var fontId = FontIdForCluster(cluster);
        return !EmojiFont.IsSystemEmojiFont(fontProvider.GetFont(fontId)) && TryResolveIn(fontProvider, fontId, codepoint, fontSize, out glyph)
            || TryResolveIn(fontProvider, fontProvider.FindFontForCodepoint(codepoint), codepoint, fontSize, out glyph);
    }

    bool TryResolveIn(GlyphoraFontProvider fontProvider, int fontId, int codepoint, float fontSize, out InjectedGlyph glyph)
    {
        glyph = default;
        if (fontId == 0 || fontProvider.GetFont(fontId) is not { } font
            || !Shaper.TryGetGlyphInfo(
                font, codepoint, fontSize, out var index, out var advance, fontProvider.GetNormalizationScale(font), fontId, VariationsOf(fontId, font))) return false;
        glyph = new(fontId, index, advance);
        return true;
    }
}
