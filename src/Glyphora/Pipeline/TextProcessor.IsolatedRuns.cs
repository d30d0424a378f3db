/*
 * Shapes a short text apart from the main one, going through direction, scripts, grapheme breaks
 * and runs in one call. ItemizeRuns cuts the runs into a scratch buffer, and each is then shaped
 * and appended to the caller's glyphs, with its width added to the total. The text's own buffers
 * are not used, but the font provider and the settings' language are.
 */
namespace Halvane;

partial class TextProcessor
{
    /// <summary>
    /// One per thread, so threads shaping at once don't mix their runs. It is emptied before each
    /// use because ItemizeRuns only appends.
    /// </summary>
    [ThreadStatic] static PooledBuffer<TextRun> isolatedRunScratch;

    /// <summary>
    /// Shapes text that stands by itself, such as a reading above a word. The glyphs come in the order in which they are drawn, with one font
    /// id each.
    /// </summary>
    internal void ShapeIsolatedRun(
        ReadOnlySpan<int> codepoints, float sizeScale, ref PooledBuffer<ShapedGlyph> outGlyphs, ref PooledBuffer<int> outGlyphFonts,
        out float totalWidth, int uniformFontId = 0, HB.hb_feature_t[]? features = null)
    {
        totalWidth = 0;
        if (codepoints.IsEmpty) return;
        var length = codepoints.Length;
        var bidi = new BidiEngine().Process(codepoints, BidiParagraphDirection.Auto);
        var isRightToLeft = bidi.Direction == BidiDirection.RightToLeft;

        var scripts = ArrayPool<UnicodeScript>.Rent(length);
        // Breaks lie between characters and at both ends, so there is one more than there are code
        // points.
        var graphemeBreaks = ArrayPool<bool>.Rent(length + 1);
        try
        {
            new ScriptAnalyzer(UnicodeData.Provider).Analyze(codepoints, scripts);
            new GraphemeBreaker(UnicodeData.Provider).GetBreakOpportunities(codepoints, graphemeBreaks);
            isolatedRunScratch.FakeClear();
            // Without overrides each cluster looks up its font itself, starting from
            // uniformFontId.
            ItemizeRuns(0, length, codepoints, bidi.levels, scripts, graphemeBreaks, null, null, null, [], ref isolatedRunScratch, uniformFontId);

            var language = LanguageRegistry.GetHandle(cachedSettingsLanguageIndex);
            var runCount = isolatedRunScratch.count;
            for (var i = 0; i < runCount; i++)
            {
                // Runs come in text order; when the text's direction is right to left, runs 0, 1,
                // 2 are taken as 2, 1, 0.
                var run = isolatedRunScratch.data[isRightToLeft ? runCount - 1 - i : i];
                var scale = Shaper.ComputeShapeParams(fontProvider, run.fontId, out var spacing, out var boldAdvance);
                var count = Shaper.ShapeInto(
                    ref outGlyphs, codepoints, run.range.start, run.range.length, fontProvider, run.fontId, run.script, run.Direction,
                    scale * sizeScale, spacing, boldAdvance * sizeScale, out var width, fontProvider.GetFont(run.fontId)?.DefaultHbVariations,
                    features, -1, language);
                // Keeps the font list in step with the glyph list, one entry for each glyph added.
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
}
