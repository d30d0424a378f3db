namespace Halvane;

// Questions about single glyphs. An entry may be retired while it is asked; a fresh one is then asked once more.
static unsafe partial class Shaper
{
    public static uint GetGlyphIndex(GlyphoraFont.Core? font, int codepoint)
    {
        if (font?.FontBackend is { } backend) return backend.TryGetGlyph(codepoint, out var own) ? own : 0;
        if (GetOrCreateCoreCache(font) is not { } entry) return 0;
        if (entry.TryGetGlyph(codepoint, out var glyph) || entry.IsValid) return glyph;
        return GetOrCreateCoreCache(font) is { } fresh && fresh.TryGetGlyph(codepoint, out glyph) ? glyph : 0;
    }

    /// <summary>Whether a font that lacks some accents has their letters with them: many have "é", but no accent to put on an "e".</summary>
    public static bool ComposesAccents(GlyphoraFont.Core font, ReadOnlySpan<int> cluster)
    {
        if (cluster.Length < 2 || !IsMark(cluster[1]) || !TryAcquireCoreCache(font, out _, out var lease)) return false;
        using var held = lease;
        var count = HB.ShapeRun(
            lease.Font, EnsureBuffer(), cluster, 0, cluster.Length, HB.DIRECTION_LTR, HB.Script.Of(UnicodeData.GetScript(cluster[0])), 0,
            HB.BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES, null, 0, out var glyphs, out _);
        for (var i = 0; i < count; i++)
            if (glyphs[i].codepoint == 0) return false;
        return count > 0;
    }

    public static bool TryGetGlyphInfo(
        GlyphoraFont.Core? font, int codepoint, float fontSize, out uint glyphIndex, out float advance, float normalizationScale = 1,
        int fontId = 0, HB.hb_variation_t[]? variations = null)
    {
        advance = 0;
        glyphIndex = GetGlyphIndex(font, codepoint);
        if (glyphIndex == 0) return false;
        var upem = GetUpem(font);
        if (upem <= 0) return false;
        advance = font!.ApplyAdvanceOverride(glyphIndex, GetGlyphAdvance(font, glyphIndex, fontId, variations)) * fontSize * font.FontScale * normalizationScale / upem;
        return true;
    }

    /// <summary>In font units, without the font's own override. With variations, that of the instance behind the id.</summary>
    public static int GetGlyphAdvance(GlyphoraFont.Core? font, uint glyphIndex, int fontId = 0, HB.hb_variation_t[]? variations = null)
    {
        if (font?.FontBackend is { } backend) return backend.GetGlyphAdvance(glyphIndex);
        if (variations is { Length: > 0 } && TryAcquireCoreCache(font, out var owner, out var lease))
        {
            using var held = lease;
            using var instance = owner.AcquireSubFont(lease, fontId, variations);
            return HB.GetGlyphAdvance(instance.Pointer, glyphIndex);
        }
        if (GetOrCreateCoreCache(font) is not { } entry) return 0;
        var advance = entry.GetGlyphAdvance(glyphIndex);
        return entry.IsValid ? advance : GetOrCreateCoreCache(font)?.GetGlyphAdvance(glyphIndex) ?? 0;
    }

    /// <summary>The box of what a glyph draws; false when it draws nothing.</summary>
    public static bool TryGetGlyphInk(GlyphoraFont.Core? font, uint glyphIndex, out HB.hb_glyph_extents_t extents)
    {
        extents = default;
        if (font?.FontBackend is not null || GetOrCreateCoreCache(font) is not { } entry) return false;
        var found = entry.TryGetGlyphInk(glyphIndex, out extents);
        return entry.IsValid ? found : GetOrCreateCoreCache(font)?.TryGetGlyphInk(glyphIndex, out extents) ?? false;
    }

    /// <summary>Units per em; 0 when not known.</summary>
    public static int GetUpem(GlyphoraFont.Core? font) => font?.FontBackend?.UnitsPerEm ?? GetOrCreateCoreCache(font)?.upem ?? 0;

    public static int GetUpemFromFontData(byte[]? fontData)
    {
        if (fontData is not { Length: > 0 })
        {
            Cat.MeowWarn("[GetUpemFromFontData] fontData is null or empty");
            return 0;
        }
        using var entry = new FontCacheEntry(new ArrayFontSource(fontData).Open(), 0);
        return entry.upem;
    }

    public static HB.hb_ot_var_axis_info_t[]? GetVariableAxisInfos(GlyphoraFont.Core? font)
    {
        if (GetOrCreateCoreCache(font) is not { } entry) return null;
        var axes = entry.GetAxisInfos();
        return entry.IsValid ? axes : GetOrCreateCoreCache(font)?.GetAxisInfos();
    }
}
