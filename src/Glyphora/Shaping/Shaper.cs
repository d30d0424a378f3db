namespace Halvane;

/// <summary>
/// Turns characters into placed glyphs of one font, and answers questions about its glyphs. Any thread may call it: what a call changes
/// belongs to the thread or is guarded.
/// </summary>
static unsafe partial class Shaper
{
    /// <summary>U+00AD, the lowest character that may be invisible.</summary>
    const int MinDefaultIgnorable = 173;

    static readonly Lock bufferLock = new();
    static readonly List<nint> buffers = [];

    [ThreadStatic] static nint reusableBuffer;
    /// <summary>The glyphs of this thread's latest shaping, until it shapes again.</summary>
    [ThreadStatic] static RawShapedGlyph[]? rawScratch;

    static GlyphoraFont.Core? ResolveFont(GlyphoraFontProvider provider, int fontId) => provider.GetFont(fontId);

    /// <summary>What turns a font's units into those of the provider's font size, with the spacing and boldness the font asks for.</summary>
    public static float ComputeShapeParams(
        GlyphoraFontProvider fontProvider, int fontId, out int spacingOffsetUnits, out float fakeBoldAdvancePx)
    {
        (spacingOffsetUnits, fakeBoldAdvancePx) = (0, 0);
        var font = ResolveFont(fontProvider, fontId);
        var upem = GetUpem(font);
        if (upem <= 0) throw new InvalidOperationException($"Cannot shape font {fontId}: its runtime core has no usable font face.");

        var size = fontProvider.FontSize;
        if (font is null) return size / upem;
        spacingOffsetUnits = font.SpacingOffset;
        if (font.FakeBoldWeight > 0) fakeBoldAdvancePx = size * FontStyleEncoding.EmboldenRatio * font.FakeBoldWeight;
        return size * font.FontScale * fontProvider.GetNormalizationScale(font) / upem;
    }

    /// <summary>
    /// Shapes a part of the context and appends its glyphs. The clusters count from the start of the context, moved by
    /// <paramref name="clusterOffset"/>. A negative feature count means the whole array.
    /// </summary>
    public static int ShapeInto(
        ref PooledBuffer<ShapedGlyph> output, ReadOnlySpan<int> context, int itemOffset, int itemLength, GlyphoraFontProvider fontProvider, int fontId,
        UnicodeScript script, TextDirection direction, float scale, int spacingOffsetUnits, float fakeBoldAdvancePx, out float totalAdvance,
        HB.hb_variation_t[]? variations = null, HB.hb_feature_t[]? features = null, int featureCount = -1, nint language = 0, int clusterOffset = 0)
    {
        totalAdvance = 0;
        if (itemLength == 0) return 0;

        var font = ResolveFont(fontProvider, fontId);
        if (featureCount < 0) featureCount = features?.Length ?? 0;
        var count = font?.FontBackend is { } backend
            ? ShapeByBackend(backend, context, itemOffset, itemLength)
            : ShapeByEngine(font, fontId, context, itemOffset, itemLength, script, direction, variations, features, featureCount, language);
        if (count > 0)
            ApplyReadback(
                rawScratch.AsSpan(0, count), ref output, context, itemOffset + itemLength, scale, spacingOffsetUnits, fakeBoldAdvancePx, font,
                clusterOffset, out totalAdvance);
        return count;
    }

    static int ShapeByBackend(IFontFaceBackend backend, ReadOnlySpan<int> context, int itemOffset, int itemLength)
    {
        for (var capacity = itemLength; ;)
        {
            var raw = EnsureRawScratch(capacity);
            var count = backend.Shape(context, itemOffset, itemLength, raw);
            if (count > raw.Length) throw new InvalidOperationException($"Font backend '{backend.Identity}' exceeded its shaping output capacity.");
            if (count >= 0) return count;
            capacity = checked(-count);
            if (capacity <= raw.Length) throw new InvalidOperationException($"Font backend '{backend.Identity}' returned an invalid shaping capacity.");
        }
    }

    static int ShapeByEngine(
        GlyphoraFont.Core? font, int fontId, ReadOnlySpan<int> context, int itemOffset, int itemLength, UnicodeScript script, TextDirection direction,
        HB.hb_variation_t[]? variations, HB.hb_feature_t[]? features, int featureCount, nint language)
    {
        if (!TryAcquireCoreCache(font, out var entry, out var lease))
            throw new InvalidOperationException($"Cannot shape font {fontId}: its runtime core has no font data.");
        using var held = lease;
        var buffer = EnsureBuffer();
        using var instance = variations is { Length: > 0 } ? entry.AcquireSubFont(lease, fontId, variations) : default;
        var count = HB.ShapeRun(
            instance.Pointer != 0 ? instance.Pointer : lease.Font, buffer, context, itemOffset, itemLength,
            direction == TextDirection.RightToLeft ? HB.DIRECTION_RTL : HB.DIRECTION_LTR, HB.Script.Of(script), language,
            HB.BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES, features, featureCount, out var infos, out var positions);

        var raw = EnsureRawScratch(count);
        for (var i = 0; i < count; i++)
            raw[i] = new RawShapedGlyph
            {
                glyphId = (int)infos[i].codepoint,
                cluster = (int)infos[i].cluster,
                xAdvance = positions[i].x_advance,
                yAdvance = positions[i].y_advance,
                xOffset = positions[i].x_offset,
                yOffset = positions[i].y_offset,
                flags = (int)(infos[i].mask & HB.GLYPH_FLAG_DEFINED),
            };
        return count;
    }

    /// <summary>Scales raw glyphs, adds the font's own spacing, and appends them.</summary>
    public static void ApplyReadback(
        ReadOnlySpan<RawShapedGlyph> raw, ref PooledBuffer<ShapedGlyph> output, ReadOnlySpan<int> context, int clusterLimit, float scale,
        int spacingOffsetUnits, float fakeBoldAdvancePx, GlyphoraFont.Core? glyphOvFont, int clusterOffset, out float totalAdvance)
    {
        output.EnsureCapacity(output.count + raw.Length);
        var target = output.data.AsSpan(output.count, raw.Length);
        var tables = UnicodeData.Provider.Tables;
        var overrides = glyphOvFont is { HasGlyphMetricOverrides: true } ? glyphOvFont : null;
        var spaceAdvance = glyphOvFont?.SpaceAdvance ?? -1;
        var extra = spacingOffsetUnits * scale + fakeBoldAdvancePx;

        float total = 0;
        for (var i = 0; i < raw.Length; i++)
        {
            ref readonly var glyph = ref raw[i];
            var cluster = RenderedCluster(raw, i, context, clusterLimit, tables);
            var (glyphId, units) = (glyph.glyphId, glyph.xAdvance);
            if (glyphId == 0 && (uint)cluster < (uint)context.Length) (glyphId, units) = ReplaceMissing(glyphOvFont, context[cluster], units);
            var advance = units * scale;
            if (advance != 0) advance += extra; // a mark that takes no room gets none
            if (overrides is not null) advance *= overrides.GetGlyphAdvanceScale((uint)glyphId);
            if (spaceAdvance >= 0 && (uint)cluster < (uint)context.Length && context[cluster] == ' ') advance = spaceAdvance * scale;
            target[i] = new ShapedGlyph
            {
                glyphId = glyphId,
                cluster = clusterOffset + cluster,
                advanceX = advance,
                advanceY = glyph.yAdvance * scale,
                offsetX = glyph.xOffset * scale,
                offsetY = glyph.yOffset * scale,
            };
            total += advance;
        }
        totalAdvance = total;
        output.count += raw.Length;
    }

    /// <summary>
    /// Draws what looks the same: nothing for tabs and their like, which no font has, and the hyphen for the one that holds its word together. A letter that no
    /// font has shows that it is there also where the font draws nothing for it.
    /// </summary>
    static (int GlyphId, int Advance) ReplaceMissing(GlyphoraFont.Core? font, int codepoint, int advance)
    {
        var isEmpty = UnicodeData.HasNoGlyph(codepoint);
        // A letter, or an accent of the character that the font has.
        var isLetter = !isEmpty && codepoint != UnicodeData.NonBreakingHyphen;
        if (isLetter && (font?.FontBackend is not null || TryGetGlyphInk(font, 0, out _))) return (0, advance);
        var glyph = font?.GetGlyphIndexForUnicode(isEmpty ? ' ' : isLetter ? UnicodeData.ReplacementCharacter : (uint)codepoint) ?? 0;
        return ((int)glyph, isEmpty || glyph == 0 ? advance : GetGlyphAdvance(font, glyph));
    }

    /// <summary>A glyph whose cluster starts with something invisible belongs to the first visible character of the cluster.</summary>
    static int RenderedCluster(ReadOnlySpan<RawShapedGlyph> raw, int index, ReadOnlySpan<int> context, int clusterLimit, UnicodeTables tables)
    {
        var cluster = raw[index].cluster;
        return (uint)cluster >= (uint)context.Length || context[cluster] < MinDefaultIgnorable || !tables.IsDefaultIgnorable(context[cluster])
            ? cluster
            : FirstRenderedCodepoint(raw, index, context, clusterLimit, tables);
    }

    static int FirstRenderedCodepoint(ReadOnlySpan<RawShapedGlyph> raw, int index, ReadOnlySpan<int> context, int clusterLimit, UnicodeTables tables)
    {
        // The next cluster in the text lies after the glyph, or before it in text that runs from right to left.
        var cluster = raw[index].cluster;
        var limit = Math.Min(clusterLimit, context.Length);
        var after = index + 1;
        while (after < raw.Length && raw[after].cluster == cluster) after++;
        if (after < raw.Length && raw[after].cluster > cluster) limit = Math.Min(limit, raw[after].cluster);
        var before = index - 1;
        while (before >= 0 && raw[before].cluster == cluster) before--;
        if (before >= 0 && raw[before].cluster > cluster) limit = Math.Min(limit, raw[before].cluster);

        for (var position = cluster + 1; position < limit; position++)
            if (!tables.IsDefaultIgnorable(context[position])) return position;
        return cluster;
    }

    static nint EnsureBuffer()
    {
        if (reusableBuffer != 0) return reusableBuffer;
        var buffer = HB.CreateBuffer();
        if (buffer == 0) throw new InvalidOperationException("[HarfBuzz] Failed to create a shaping buffer.");
        lock (bufferLock) buffers.Add(buffer);
        return reusableBuffer = buffer;
    }

    static RawShapedGlyph[] EnsureRawScratch(int count) =>
        rawScratch is { } scratch && scratch.Length >= count ? scratch : rawScratch = new RawShapedGlyph[Math.Max(count, 64)];

    /// <summary>Frees everything, at the end of the program: no other thread may shape any more.</summary>
    public static void DisposeAll()
    {
        ClearAllCaches();
        WordShapeCache.Clear();
        rawScratch = null;
        tokScratch = null;
        lock (bufferLock)
        {
            foreach (var buffer in buffers) HB.DestroyBuffer(buffer);
            buffers.Clear();
            reusableBuffer = 0;
        }
    }
}
