namespace Halvane;

/// <summary>Turns runs of text into glyphs. It holds nothing that changes: jobs on several threads use it at once, and write only what is theirs.</summary>
sealed class RunShaper(GlyphoraBuffers buffers, CharacterFonts fonts)
{
    [ThreadStatic] static HB.hb_feature_t[]? featureScratch;
    [ThreadStatic] static PooledBuffer<TextRun> isolatedRuns;

    /// <summary>Appends a shaped run for each run, its glyphs counted from the start of the glyph buffer and placed at their characters.</summary>
    public void Shape(
        ReadOnlySpan<TextRun> runs, ReadOnlySpan<int> cp, int paraStart, int paraEnd, ReadOnlySpan<bool> graphemeBreaks, ReadOnlySpan<byte> hidden,
        byte[]? featureIds, ref PooledBuffer<ShapedRun> outRuns, ref PooledBuffer<ShapedGlyph> outGlyphs)
    {
        var fontProvider = fonts.Provider;
        float scale = 0, boldAdvance = 0;
        var spacing = 0;
        var isEmoji = false;
        HB.hb_variation_t[]? fontVariations = null;
        for (var i = 0; i < runs.Length; i++)
        {
            ref readonly var run = ref runs[i];
            if (i == 0 || run.fontId != runs[i - 1].fontId)
            {
                var font = fontProvider.GetFont(run.fontId);
                isEmoji = EmojiFont.IsSystemEmojiFont(font);
                scale = Shaper.ComputeShapeParams(fontProvider, run.fontId, out spacing, out boldAdvance);
                fontVariations = isEmoji ? null : buffers.VariationsOf(run.fontId, font);
            }

            var (ctxStart, ctxEnd) = isEmoji ? (paraStart, paraEnd) : ShapingContext(run.range, paraStart, paraEnd, hidden);
            var script = isEmoji ? UnicodeScript.Common : run.script;
            var direction = isEmoji ? TextDirection.LeftToRight : run.Direction;
            // Some fonts have the parts of an emoji as ligatures, which aren't to come apart with those of letters.
            var featureCount = isEmoji ? 0 : CollectRunFeatures(featureIds, run.range.start, run.range.length, ctxStart);
            var features = featureCount > 0 ? featureScratch : null;

            var glyphStart = outGlyphs.count;
            float width;
            var count = script.IsWordCacheable()
                ? Shaper.ShapeWordCachedRun(
                    ref outGlyphs, cp, run.range.start, run.range.length, ctxStart, ctxEnd, fontProvider, run.fontId, script, direction, scale, spacing,
                    boldAdvance, run.language, fontVariations, featureIds, features, featureCount, out width)
                : Shaper.ShapeInto(
                    ref outGlyphs, cp[ctxStart..ctxEnd], run.range.start - ctxStart, run.range.length, fontProvider, run.fontId, script, direction,
                    scale, spacing, boldAdvance, out width, fontVariations, features, featureCount, LanguageRegistry.GetHandle(run.language), ctxStart);
            FoldLeadingClusterGlyphs(outGlyphs.data.AsSpan(glyphStart, count), graphemeBreaks, run.range.start, paraStart, paraEnd);

            outRuns.Add(new ShapedRun
            {
                range = run.range, glyphStart = glyphStart, glyphCount = count, width = width,
                direction = direction, bidiLevel = run.bidiLevel, language = run.language, fontId = run.fontId,
            });
        }
    }

    /// <summary>
    /// Shapes text that stands by itself, such as a reading above a word. The glyphs come in the order in which they are drawn, with one font
    /// id each.
    /// </summary>
    public void ShapeIsolated(
        ReadOnlySpan<int> codepoints, float sizeScale, ref PooledBuffer<ShapedGlyph> outGlyphs, ref PooledBuffer<int> outGlyphFonts,
        out float totalWidth, int uniformFontId = 0, HB.hb_feature_t[]? features = null)
    {
        totalWidth = 0;
        if (codepoints.IsEmpty) return;
        var fontProvider = fonts.Provider;
        var length = codepoints.Length;
        var bidi = new BidiEngine().Process(codepoints, BidiParagraphDirection.Auto);
        var isRightToLeft = bidi.Direction == BidiDirection.RightToLeft;

        var scripts = ArrayPool<UnicodeScript>.Rent(length);
        var graphemeBreaks = ArrayPool<bool>.Rent(length + 1);
        try
        {
            new ScriptAnalyzer(UnicodeData.Provider).Analyze(codepoints, scripts);
            new GraphemeBreaker(UnicodeData.Provider).GetBreakOpportunities(codepoints, graphemeBreaks);
            isolatedRuns.FakeClear();
            new RunItemizer
            {
                Fonts = fonts, Codepoints = codepoints, Levels = bidi.levels, Scripts = scripts, GraphemeBreaks = graphemeBreaks, AskedFont = uniformFontId,
            }.Itemize(0, length, ref isolatedRuns);

            var language = LanguageRegistry.GetHandle(fonts.SettingsLanguage);
            var runCount = isolatedRuns.count;
            for (var i = 0; i < runCount; i++)
            {
                var run = isolatedRuns.data[isRightToLeft ? runCount - 1 - i : i];
                var scale = Shaper.ComputeShapeParams(fontProvider, run.fontId, out var spacing, out var boldAdvance);
                var count = Shaper.ShapeInto(
                    ref outGlyphs, codepoints, run.range.start, run.range.length, fontProvider, run.fontId, run.script, run.Direction,
                    scale * sizeScale, spacing, boldAdvance * sizeScale, out var width, fontProvider.GetFont(run.fontId)?.DefaultHbVariations,
                    features, -1, language);
                for (var glyph = 0; glyph < count; glyph++) outGlyphFonts.Add(run.fontId);
                totalWidth += width;
            }
        }
        finally
        {
            ArrayPool<UnicodeScript>.Return(scripts);
            ArrayPool<bool>.Return(graphemeBreaks);
        }
    }

    /// <summary>The paragraph around a run, up to the nearest collapsed text: letters don't join across what isn't there.</summary>
    static (int Start, int End) ShapingContext(TextRange run, int paraStart, int paraEnd, ReadOnlySpan<byte> hidden)
    {
        if (hidden.IsEmpty) return (paraStart, paraEnd);
        var (start, end) = (run.start, run.End);
        while (start > paraStart && (hidden[start - 1] & HiddenClusterBits.Collapse) == 0) start--;
        while (end < paraEnd && (hidden[end] & HiddenClusterBits.Collapse) == 0) end++;
        return (start, end);
    }

    /// <summary>Fills this thread's feature array for one run, in positions of its context.</summary>
    static int CollectRunFeatures(byte[]? featureIds, int runStart, int runLen, int ctxStart)
    {
        if (featureIds is null) return 0;
        var count = 0;
        var runEnd = runStart + runLen;
        for (int start = runStart, end; start < runEnd; start = end)
        {
            var id = featureIds[start];
            for (end = start + 1; end < runEnd && featureIds[end] == id; end++) { }
            foreach (var feature in FontFeatureRegistry.Get(id))
            {
                featureScratch ??= new HB.hb_feature_t[16];
                if (count == featureScratch.Length) Array.Resize(ref featureScratch, 2 * count);
                featureScratch[count++] = new(feature.Tag, feature.Value, (uint)(start - ctxStart), (uint)(end - ctxStart));
            }
        }
        return count;
    }

    /// <summary>Where a run starts inside a character, as when an accent has a font of its own, its first glyphs belong to that character.</summary>
    static void FoldLeadingClusterGlyphs(Span<ShapedGlyph> glyphs, ReadOnlySpan<bool> graphemeBreaks, int runStart, int paraStart, int paraEnd)
    {
        if (glyphs.IsEmpty || runStart <= paraStart || graphemeBreaks[runStart]) return;
        var clusterStart = runStart - 1;
        while (clusterStart > paraStart && !graphemeBreaks[clusterStart]) clusterStart--;
        var nextStart = RunItemizer.NextClusterStart(graphemeBreaks, runStart + 1, paraEnd);
        foreach (ref var glyph in glyphs)
            if (glyph.cluster < nextStart) glyph.cluster = clusterStart;
    }
}
