/*
 * Marks what a text needs twice over: as bits in the batch of each font and variation, which Run
 * later renders, and as staged keys in contentRefs, which are taken once the glyphs exist. Collect
 * cuts the positioned glyphs into runs of one font for CollectRun, then passes the virtual
 * codepoints and glyphs to AddEverywhere. Only after that are the two sets of references trimmed
 * against what was staged. The staging set and runGlyphs are static, so texts must be collected
 * one at a time.
 */
using Zarnock.Engine;

namespace Halvane;

static partial class GlyphBatchRasterizer
{
    const string ColorGlyphFieldKey = "colorGlyphField";
    /// <summary>
    /// A batch holds 1024 words of 64 bits, so 65535 is the last glyph with a bit; Add would index
    /// past the array for a larger one.
    /// </summary>
    const uint GlyphLimit = 0x10000;

    static readonly HashSet<uint> runGlyphs = [];

    /// <summary>Adds what one text shows within a window, or all of it, and what it may show without a new layout.</summary>
    public static void Collect(
        GlyphoraBuffers buffers, GlyphoraFontProvider fontProvider, GlyphoraRenderMode renderMode, Rect? glyphWindow,
        ref GlyphAtlasRefs meshRefs, ref GlyphAtlasRefs contentRefs)
    {
        contentRefs.BeginStaging();
        var glyphs = buffers.positionedGlyphs.Span;
        for (var start = 0; start < glyphs.Length;)
        {
            // Only neighbours are joined: fonts 1, 1, 2, 1 give three runs, and the last one finds
            // the batch of the first again.
            var end = start + 1;
            while (end < glyphs.Length && glyphs[end].fontId == glyphs[start].fontId) end++;
            CollectRun(buffers, fontProvider, renderMode, glyphWindow, glyphs[start..end], ref contentRefs);
            start = end;
        }

        foreach (var codepoint in buffers.virtualCodepoints.Span)
            if (fontProvider.GetFont(fontProvider.FindFontForCodepoint((int)codepoint)) is { } font)
                AddEverywhere(buffers, font, font.GetGlyphIndexForUnicode(codepoint), 0, renderMode, ref contentRefs);
        foreach (var glyph in buffers.virtualGlyphs.Span)
            if (fontProvider.GetFont(glyph.fontId) is { } font)
                AddEverywhere(buffers, font, glyph.glyphId, glyph.fieldExtent, renderMode, ref contentRefs);

        // This must come before ReleaseUnstaged, which takes the keys already held out of the
        // shared staging set. In the other order the mesh would give back glyphs it still shows.
        meshRefs.KeepStaged(renderMode);
        contentRefs.ReleaseUnstaged(renderMode);
    }

    static void CollectRun(
        GlyphoraBuffers buffers, GlyphoraFontProvider fontProvider, GlyphoraRenderMode renderMode, Rect? glyphWindow,
        ReadOnlySpan<PositionedGlyph> run, ref GlyphAtlasRefs contentRefs)
    {
        if (glyphWindow is { } whole && !AnyOverlaps(run, whole) || fontProvider.GetFont(run[0].fontId) is not { } font) return;
        var variation = default(VariationRunInfo);
        buffers.variationMap?.TryGetValue(run[0].fontId, out variation);
        var batch = GetOrCreateEntry(font, renderMode, variation.varHash48);
        if (variation.ftCoords is not null) batch.ftCoords = variation.ftCoords;

        // Glyph 0 means that this font lacks the codepoint, so it is passed over.
        foreach (var codepoint in buffers.virtualCodepoints.Span)
            if (font.GetGlyphIndexForUnicode(codepoint) is var glyph and > 0 and < GlyphLimit)
            {
                batch.Add(glyph);
                contentRefs.Stage(font, variation.varHash48, glyph, 0);
            }

        var extents = font.IsColor ? buffers.GetAttributeData<PooledArrayAttribute<byte>>(ColorGlyphFieldKey) : null;
        var codepoints = (ReadOnlySpan<int>)buffers.codepoints.Span;
        runGlyphs.Clear();
        foreach (ref readonly var positioned in run)
        {
            var glyph = (uint)positioned.glyphId;
            // Glyph 0 is dropped only where its codepoint is known to have no glyph; for others it
            // is collected like any glyph. The unsigned comparison also turns away a negative
            // cluster.
            if (glyphWindow is { } window && !positioned.Overlaps(window) || glyph >= GlyphLimit
                || glyph == 0 && (uint)positioned.cluster < (uint)codepoints.Length && UnicodeData.HasNoGlyph(codepoints[positioned.cluster])) continue;
            var extent = extents is not null && (uint)positioned.cluster < (uint)extents.Count ? extents[positioned.cluster] : (byte)0;
            // A colour glyph is looked at every time it occurs, since each occurrence may have
            // another extent: with 0 first and 3 later, the second still has to request the field
            // and stage its key.
            if (!font.IsColor && !runGlyphs.Add(glyph)) continue;
            batch.RequestField(glyph, extent);
            contentRefs.Stage(font, variation.varHash48, glyph, extent);
        }
    }

    static bool AnyOverlaps(ReadOnlySpan<PositionedGlyph> run, Rect window)
    {
        foreach (ref readonly var glyph in run)
            if (glyph.Overlaps(window)) return true;
        return false;
    }

    /// <summary>In the font as it is and in every variation of it that the text uses.</summary>
    static void AddEverywhere(
        GlyphoraBuffers buffers, GlyphoraFont.Core font, uint glyph, byte extent, GlyphoraRenderMode mode, ref GlyphAtlasRefs contentRefs)
    {
        if (glyph >= GlyphLimit) return;
        if (!font.IsColor) extent = 0;
        GetOrCreateEntry(font, mode, 0).RequestField(glyph, extent);
        contentRefs.Stage(font, 0, glyph, extent);
        if (buffers.variationMap is null) return;
        foreach (var variation in buffers.variationMap.Values)
        {
            // The map holds the variations of all fonts of the text, so those of other fonts are
            // left out.
            if (variation.baseFontHash != font.FontDataHash) continue;
            var batch = GetOrCreateEntry(font, mode, variation.varHash48);
            // Coordinates that a run has already set are kept.
            batch.ftCoords ??= variation.ftCoords;
            batch.Add(glyph);
            contentRefs.Stage(font, variation.varHash48, glyph, 0);
        }
    }
}
