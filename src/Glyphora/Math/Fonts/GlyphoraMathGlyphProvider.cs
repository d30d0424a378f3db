/*
 * Answers measuring and shaping questions for formula layout from two sources: one math font, held
 * open from construction to disposal, and the text fonts, looked up by id for each request.
 * Questions about math glyphs go through Handle to HarfBuzz and come back in design units. Text
 * metrics are scaled by MetricScale to the requested size, and both shaping entry points meet in
 * ShapeTextCore, which refills a shared codepoint buffer. Two caches hold one entry apiece, the
 * last math glyph's extents and the last opened text font, so even measuring calls change state.
 */
namespace Halvane;

enum MathGlyphForm : byte { Default, Dotless, FlattenedAccent }

/// <summary>
/// What the layout of formulas asks of one math font, in design units, and of the fonts of the text around them, in pixels. For one thread at a time.
/// </summary>
sealed class GlyphoraMathGlyphProvider : IDisposable
{
    /// <summary>
    /// Marks the extents cache as empty. OpenType glyph ids have 16 bits, so none can equal it.
    /// </summary>
    const uint NoGlyph = uint.MaxValue;

    /// <summary>
    /// In OpenType, ssty swaps in glyphs drawn for script sizes, its value 1 or 2 choosing the
    /// first or second level; dtls gives dotless forms and flac flattened accents.
    /// </summary>
    static readonly uint SstyTag = HB.MakeTag('s', 's', 't', 'y'), DtlsTag = HB.MakeTag('d', 't', 'l', 's'), FlacTag = HB.MakeTag('f', 'l', 'a', 'c');

    /// <summary>By form, then by script level.</summary>
    static readonly HB.hb_feature_t[]?[][] featureSets =
    [
        [null, [new(SstyTag, 1)], [new(SstyTag, 2)]],
        [[new(DtlsTag, 1)], [new(SstyTag, 1), new(DtlsTag, 1)], [new(SstyTag, 2), new(DtlsTag, 1)]],
        [[new(FlacTag, 1)], [new(SstyTag, 1), new(FlacTag, 1)], [new(SstyTag, 2), new(FlacTag, 1)]],
    ];

    readonly int fontId;
    readonly GlyphoraFontProvider fontProvider;
    readonly TextProcessor textProcessor;
    ShapingFont? mathFont;
    PooledBuffer<int> textCodepoints;

    // Height and depth are asked for in a row, and the glyphs of a text mostly share their font.
    uint extentsGlyph = NoGlyph;
    HB.hb_glyph_extents_t glyphExtents;
    ShapingFont? textMetricsFont;

    public GlyphoraMathGlyphProvider(GlyphoraFontProvider fontProvider, TextProcessor textProcessor, int fontId)
    {
        ArgumentNullException.ThrowIfNull(fontProvider);
        ArgumentNullException.ThrowIfNull(textProcessor);
        (this.fontProvider, this.textProcessor, this.fontId) = (fontProvider, textProcessor, fontId);
        var font = fontProvider.GetFont(fontId) ?? throw new InvalidOperationException($"Math font {fontId} is not registered with this text component.");
        mathFont = ShapingFont.Open(font, fontId) ?? throw new InvalidOperationException($"Math font '{font.Name}' has no readable font data.");
        try
        {
            if (!mathFont.Entry.HasMathData()) throw new InvalidOperationException($"Math font '{font.Name}' does not contain an OpenType MATH table.");
        }
        catch
        {
            // A throwing constructor hands the caller nothing to dispose, so the font opened above
            // is released here before the exception goes on.
            Dispose();
            throw;
        }
    }

    /// <summary>False once the font's caches are cleared: then it still measures glyphs, but finds no new ones.</summary>
    public bool IsCurrent => MathFont.Entry.IsValid;

    ShapingFont MathFont => mathFont ?? throw new ObjectDisposedException(nameof(GlyphoraMathGlyphProvider));
    nint Handle => MathFont.Handle;

    /// <summary>
    /// Resetting extentsGlyph belongs to this: otherwise a repeated question for the last glyph
    /// would be answered from the cache and never reach Handle, which throws once mathFont is null.
    /// </summary>
    public void Dispose()
    {
        textCodepoints.Return();
        textMetricsFont?.Dispose();
        mathFont?.Dispose();
        (mathFont, textMetricsFont, extentsGlyph) = (null, null, NoGlyph);
    }

    public MathFontMetrics LoadMetrics()
    {
        var metrics = new MathFontMetrics(constant => HB.MathGetConstant(Handle, constant));
        // The percentages multiply the font size in MathLayoutContext.ApplyScaledFontSize, so zero
        // or less would give scripts no size or a negative one.
        if (metrics.scriptPercentScaleDown < 1 || metrics.scriptScriptPercentScaleDown < 1)
            throw new InvalidOperationException("Math font contains invalid script scale constants.");
        if (metrics is not { fractionRuleThickness: > 0, radicalRuleThickness: > 0, overbarRuleThickness: > 0, underbarRuleThickness: > 0 })
            throw new InvalidOperationException("Math font contains invalid rule thickness constants.");
        return metrics;
    }

    public bool TryGetGlyphId(int codepoint, int scriptLevel, MathGlyphForm form, out uint glyphId) =>
        MathFont.Entry.TryGetAlternateGlyph(Handle, fontId, codepoint, HB.Script.Math, Features(scriptLevel, form), out glyphId);

    public uint GetGlyphId(int codepoint, int scriptLevel, MathGlyphForm form) =>
        TryGetGlyphId(codepoint, scriptLevel, form, out var glyphId) ? glyphId
        : throw new InvalidOperationException($"Math font does not contain U+{codepoint:X4}.");

    public int GetAdvanceWidth(uint glyphId) => HB.GetGlyphAdvance(Handle, glyphId);
    public int GetGlyphHeight(uint glyphId) => Math.Max(0, GetGlyphExtents(glyphId).yBearing);
    /// <summary>
    /// HarfBuzz measures upward from the baseline and gives height as a negative number, so the
    /// bottom is yBearing + height. With 700 and -900 it is -200, a depth of 200; with 500 and -400
    /// the bottom lies at 100, above the baseline, and the depth is 0.
    /// </summary>
    public int GetGlyphDepth(uint glyphId) => Math.Max(0, -GetGlyphExtents(glyphId).yBearing - GetGlyphExtents(glyphId).height);
    public int GetItalicCorrection(uint glyphId) => HB.MathGetGlyphItalicsCorrection(Handle, glyphId);
    public int GetTopAccentAttachment(uint glyphId) => HB.MathGetGlyphTopAccentAttachment(Handle, glyphId);
    public bool IsGlyphExtendedShape(uint glyphId) => HB.MathIsGlyphExtendedShape(Handle, glyphId);
    public int GetGlyphKerning(uint glyphId, HB.MathKern kern, int correctionHeight) => HB.MathGetGlyphKerning(Handle, glyphId, kern, correctionHeight);
    public int GetMinConnectorOverlap(bool vertical) => HB.MathGetMinConnectorOverlap(Handle, Direction(vertical));

    /// <returns>How many there are, even if the array holds fewer.</returns>
    public int GetGlyphVariants(uint glyphId, bool vertical, HB.hb_ot_math_glyph_variant_t[] variants) =>
        HB.MathGetGlyphVariants(Handle, glyphId, Direction(vertical), variants);

    /// <returns>How many parts there are, even if the array holds fewer.</returns>
    public int GetGlyphAssembly(uint glyphId, bool vertical, HB.hb_ot_math_glyph_part_t[] parts, out int italicsCorrection) =>
        HB.MathGetGlyphAssembly(Handle, glyphId, Direction(vertical), parts, out italicsCorrection);

    /// <summary>Appends the name of an operator, all in the math font.</summary>
    public void ShapeMathText(
        ReadOnlySpan<char> text, float fontSize, int scriptLevel, ref PooledBuffer<ShapedGlyph> glyphs, ref PooledBuffer<int> glyphFonts, out float width)
    {
        // Both buffers may already hold earlier runs, so the checks below cover just the entries
        // added by this call. They run after the append: when one throws, the new entries are
        // still in the buffers.
        var (firstGlyph, firstFont) = (glyphs.count, glyphFonts.count);
        ShapeTextCore(text, fontSize, ref glyphs, ref glyphFonts, out width, fontId, Features(scriptLevel, MathGlyphForm.Default));
        var count = glyphs.count - firstGlyph;
        if (count != glyphFonts.count - firstFont) throw new InvalidOperationException("Math text shaping returned mismatched glyph and font counts.");
        for (var i = 0; i < count; i++)
        {
            if (glyphFonts[firstFont + i] != fontId) throw new InvalidOperationException("The math font cannot render a named operator without fallback.");
            if (glyphs[firstGlyph + i].glyphId == 0) throw new InvalidOperationException("The math font produced a missing glyph for a named operator.");
        }
    }

    /// <summary>Appends words, in the fonts of the text.</summary>
    public void ShapeText(ReadOnlySpan<char> text, float fontSize, ref PooledBuffer<ShapedGlyph> glyphs, ref PooledBuffer<int> glyphFonts, out float width) =>
        ShapeTextCore(text, fontSize, ref glyphs, ref glyphFonts, out width, 0, null);

    public void GetTextLineMetrics(int requestedFontId, float fontSize, out float height, out float depth)
    {
        var font = TextFont(requestedFontId);
        var scale = fontProvider.MetricScale(font, fontSize);
        (height, depth) = (Math.Max(0, scale * font.FaceInfo.ascentLine), Math.Max(0, -scale * font.FaceInfo.descentLine));
    }

    public bool TryGetTextGlyphExtents(int requestedFontId, uint glyphId, float fontSize, out float height, out float depth)
    {
        height = depth = 0;
        var font = TextFont(requestedFontId);
        if (!HB.TryGetGlyphExtents(GetTextMetricsFont(requestedFontId, font), glyphId, out var extents)) return false;
        float top = extents.yBearing, bottom = top + extents.height;
        // An override scales the glyph about the baseline by own, then lifts it by rise in ems.
        // With 1000 units per em, own 0.5 and rise 0.1, a top of 700 becomes 350 + 100 = 450 and a
        // bottom of -200 becomes 0, so no depth is left.
        if (font.TryGetGlyphQuadOverride(glyphId, out var own, out _, out var rise))
            (top, bottom) = (top * own + rise * font.UnitsPerEm, bottom * own + rise * font.UnitsPerEm);
        var scale = fontProvider.MetricScale(font, fontSize);
        (height, depth) = (Math.Max(0, scale * top), Math.Max(0, -scale * bottom));
        return true;
    }

    void ShapeTextCore(
        ReadOnlySpan<char> text, float fontSize, ref PooledBuffer<ShapedGlyph> glyphs, ref PooledBuffer<int> glyphFonts, out float width,
        int uniformFontId, HB.hb_feature_t[]? features)
    {
        // This size is a divisor below. The pattern also refuses NaN, for which both comparisons
        // are false.
        if (fontProvider.FontSize is not (> 0 and < float.PositiveInfinity))
            throw new InvalidOperationException("Text shaping requires a finite positive provider font size.");
        textCodepoints.FakeClear();
        // Runes join surrogate pairs into one codepoint, and a lone surrogate comes out as U+FFFD.
        // A tilde is shaped as an ordinary space.
        foreach (var rune in text.EnumerateRunes()) textCodepoints.Add(rune.Value == '~' ? ' ' : rune.Value);
        // The run is scaled relative to the provider's size: 24 asked for with a provider at 36
        // gives a factor of 2/3.
        textProcessor.ShapeIsolatedRun(textCodepoints.Span, fontSize / fontProvider.FontSize, ref glyphs, ref glyphFonts, out width, uniformFontId, features);
    }

    HB.hb_glyph_extents_t GetGlyphExtents(uint glyphId)
    {
        if (glyphId == extentsGlyph) return glyphExtents;
        if (!HB.TryGetGlyphExtents(Handle, glyphId, out var extents)) throw new InvalidOperationException($"HarfBuzz could not read math glyph {glyphId} extents.");
        extentsGlyph = glyphId;
        return glyphExtents = extents;
    }

    GlyphoraFont.Core TextFont(int requestedFontId) =>
        fontProvider.GetFont(requestedFontId) ?? throw new InvalidOperationException($"Text shaping returned unknown font {requestedFontId}.");

    nint GetTextMetricsFont(int requestedFontId, GlyphoraFont.Core font)
    {
        // The math font is already open, so its own handle serves here and the one-entry cache
        // keeps whatever text font it holds.
        if (requestedFontId == fontId) return Handle;
        if (textMetricsFont?.FontId == requestedFontId) return textMetricsFont.Handle;
        // Opened before the old one is released: if this throws, the cached font stays usable.
        var opened = ShapingFont.Open(font, requestedFontId) ?? throw new InvalidOperationException($"Text font '{font.Name}' has no readable font data.");
        textMetricsFont?.Dispose();
        return (textMetricsFont = opened).Handle;
    }

    /// <summary>
    /// Levels 0 and 1 pick their own column and anything else, negative numbers included, the last.
    /// Level 3 with Dotless yields ssty 2 and dtls 1; level 0 with Default yields null, so no
    /// feature is asked for.
    /// </summary>
    static HB.hb_feature_t[]? Features(int scriptLevel, MathGlyphForm form) =>
        form <= MathGlyphForm.FlattenedAccent ? featureSets[(int)form][scriptLevel is 0 or 1 ? scriptLevel : 2]
        : throw new ArgumentOutOfRangeException(nameof(form));

    static int Direction(bool vertical) => vertical ? HB.DIRECTION_BTT : HB.DIRECTION_LTR;

    /// <summary>A font as the shaping engine has it, at its default variation. It lives as long as this, even if its cache is cleared.</summary>
    sealed class ShapingFont(int fontId, Shaper.FontCacheEntry entry, Shaper.FontCacheEntry.Lease lease, Shaper.FontCacheEntry.SubFontLease variation) : IDisposable
    {
        public int FontId => fontId;
        public Shaper.FontCacheEntry Entry => entry;
        /// <summary>
        /// A default variation lease has a zero pointer, so a font without default axes uses the
        /// handle of the base lease.
        /// </summary>
        public nint Handle => variation.Pointer != 0 ? variation.Pointer : lease.Font;

        /// <returns>Null for a font without data.</returns>
        public static ShapingFont? Open(GlyphoraFont.Core font, int fontId)
        {
            if (!Shaper.TryAcquireCoreCache(font, out var entry, out var lease)) return null;
            try
            {
                return new(fontId, entry, lease, font.DefaultHbVariations is { Length: > 0 } axes ? entry.AcquireSubFont(lease, fontId, axes) : default);
            }
            catch
            {
                // Until the ShapingFont exists nothing else will release the lease, so a failing
                // AcquireSubFont must give it back here.
                lease.Dispose();
                throw;
            }
        }

        public void Dispose()
        {
            variation.Dispose();
            lease.Dispose();
        }
    }
}
