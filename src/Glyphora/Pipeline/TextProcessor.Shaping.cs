/*
 * Turns the runs of one paragraph into glyphs, and copies finished paragraphs into the text's
 * buffers. ShapeRunRange goes through the runs in order: for each it finds the context to shape
 * in, collects the font features, has Shaper append the glyphs, and moves glyphs that begin inside
 * a character to that character's start. Its results go into the caller's buffers. AppendShape
 * writes to the text's shared buffers instead, one paragraph after another, since each starts
 * where the last one ended.
 */
namespace Halvane;

// Shaping the runs of a paragraph. Jobs on several threads do this at once: they write only what is theirs.
partial class TextProcessor
{
    /// <summary>
    /// Holds the features of one run at a time: only as many entries count as CollectRunFeatures
    /// returns, the rest are left from earlier runs.
    /// </summary>
    [ThreadStatic] static HB.hb_feature_t[]? featureScratch;

    /// <summary>Appends a shaped run for each run, its glyphs counted from the start of the glyph buffer and placed at their characters.</summary>
    internal void ShapeRunRange(
        ReadOnlySpan<TextRun> runs, ReadOnlySpan<int> cp, int paraStart, int paraEnd, ReadOnlySpan<bool> graphemeBreaks, ReadOnlySpan<byte> hidden,
        byte[]? featureIds, ref PooledBuffer<ShapedRun> outRuns, ref PooledBuffer<ShapedGlyph> outGlyphs)
    {
        float scale = 0, boldAdvance = 0;
        var spacing = 0;
        var isEmoji = false;
        HB.hb_variation_t[]? fontVariations = null;
        for (var i = 0; i < runs.Length; i++)
        {
            ref readonly var run = ref runs[i];
            // The font's values carry over to the next run while the font stays the same; the
            // first run has to load them.
            if (i == 0 || run.fontId != runs[i - 1].fontId)
            {
                var font = fontProvider.GetFont(run.fontId);
                isEmoji = EmojiFont.IsSystemEmojiFont(font);
                scale = Shaper.ComputeShapeParams(fontProvider, run.fontId, out spacing, out boldAdvance);
                fontVariations = isEmoji ? null
                    : buffers.variationMap is { } map && map.TryGetValue(run.fontId, out var instance) ? instance.hbVariations
                    : font?.DefaultHbVariations;
            }

            // System emoji are shaped within the whole paragraph, left to right and as common
            // script, whatever the run says; the shaped run records that direction too.
            var (ctxStart, ctxEnd) = isEmoji ? (paraStart, paraEnd) : ShapingContext(run.range, paraStart, paraEnd, hidden);
            var script = isEmoji ? UnicodeScript.Common : run.script;
            var direction = isEmoji ? TextDirection.LeftToRight : run.Direction;
            var featureCount = CollectRunFeatures(featureIds, run.range.start, run.range.length, ctxStart);
            var features = featureCount > 0 ? featureScratch : null;

            var glyphStart = outGlyphs.count;
            float width;
            // The word cache takes positions in the text, the other way a slice that begins at
            // ctxStart, hence the subtraction.
            var count = script.IsWordCacheable()
                ? Shaper.ShapeWordCachedRun(
                    ref outGlyphs, cp, run.range.start, run.range.length, ctxStart, ctxEnd, fontProvider, run.fontId, script, direction, scale, spacing,
                    boldAdvance, run.language, fontVariations, featureIds, features, featureCount, out width)
                : Shaper.ShapeInto(
                    ref outGlyphs, cp[ctxStart..ctxEnd], run.range.start - ctxStart, run.range.length, fontProvider, run.fontId, script, direction,
                    scale, spacing, boldAdvance, out width, fontVariations, features, featureCount, LanguageRegistry.GetHandle(run.language), ctxStart);
            // The span is taken after shaping, since appending may have moved the glyphs to a
            // larger array.
            FoldLeadingClusterGlyphs(outGlyphs.data.AsSpan(glyphStart, count), graphemeBreaks, run.range.start, paraStart, paraEnd);

            outRuns.Add(new ShapedRun
            {
                range = run.range, glyphStart = glyphStart, glyphCount = count, width = width,
                direction = direction, bidiLevel = run.bidiLevel, language = run.language, fontId = run.fontId,
            });
        }
    }

    /// <summary>The paragraph around a run, up to the nearest collapsed text: letters don't join across what isn't there.</summary>
    static (int Start, int End) ShapingContext(TextRange run, int paraStart, int paraEnd, ReadOnlySpan<byte> hidden)
    {
        if (hidden.IsEmpty) return (paraStart, paraEnd);
        // Steps outward from the run, with exclusive ends: in a paragraph from 0 to 20, a run from
        // 8 to 12 with 5 and 15 collapsed gets the context 6 to 15.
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
            // Neighbours with the same id share one range. With the context at 10, an id on 16 and
            // 17 gives features from 6 to 8, the end being exclusive.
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
        // With a letter at 4 and its accent starting the run at 5, the character begins at 4 and
        // the next one at 6: glyphs of cluster 5 go to 4, later ones stay.
        var clusterStart = runStart - 1;
        while (clusterStart > paraStart && !graphemeBreaks[clusterStart]) clusterStart--;
        var nextStart = FindNextClusterStart(graphemeBreaks, runStart + 1, paraEnd);
        foreach (ref var glyph in glyphs)
            if (glyph.cluster < nextStart) glyph.cluster = clusterStart;
    }

    /// <summary>
    /// The last argument is an end position, paraEnd for the caller above, and is the result when
    /// no boundary comes before it.
    /// </summary>
    static int FindNextClusterStart(ReadOnlySpan<bool> graphemeBreaks, int from, int cpCount)
    {
        while (from < cpCount && !graphemeBreaks[from]) from++;
        return Math.Min(from, cpCount);
    }

    /// <summary>Adds a shaped paragraph to the text.</summary>
    internal void AppendShape(in ShapePayload payload, int cpStart)
    {
        ref var glyphs = ref buffers.shapedGlyphs;
        ref var runs = ref buffers.shapedRuns;
        var glyphStart = glyphs.count;
        glyphs.SetCount(glyphStart + payload.glyphCount);
        var added = glyphs.Span[glyphStart..];
        payload.glyphs.AsSpan(0, payload.glyphCount).CopyTo(added);
        // The payload may be a cached one that later passes use again, so only the copy is
        // shifted.
        foreach (ref var glyph in added) glyph.cluster += cpStart;

        runs.EnsureCapacity(runs.count + payload.runCount);
        foreach (var shaped in payload.runs.AsSpan(0, payload.runCount))
        {
            var run = shaped;
            run.range = new TextRange(run.range.start + cpStart, run.range.length);
            // With 40 glyphs in the buffer before, a run that began at glyph 5 of its paragraph
            // begins at 45.
            run.glyphStart += glyphStart;
            runs.Add(run);
        }
    }

    /// <summary>Records which font draws a range of characters, and how it meets the style they ask for.</summary>
    void WriteResolvedInstance(int rangeStart, int rangeEnd, in ResolvedFontInstance instance)
    {
        var length = rangeEnd - rangeStart;
        fontIdOverrides.data.AsSpan(rangeStart, length).Fill(instance.fontId);
        // The style arrays are filled only when the text has them.
        if (buffers.fontStyleRealizations.count > 0) buffers.fontStyleRealizations.data.AsSpan(rangeStart, length).Fill((byte)instance.realization);
        if (buffers.fontStyleWeights.count > 0) buffers.fontStyleWeights.data.AsSpan(rangeStart, length).Fill(instance.effectiveWeight);
        // Without an entry in the map, ShapeRunRange takes the font's default variations.
        if (!instance.IsVariableInstance) return;
        buffers.variationMap ??= [];
        buffers.variationMap[instance.fontId] = new VariationRunInfo
        {
            baseFontHash = instance.font!.FontDataHash,
            varHash48 = instance.varHash48,
            hbVariations = instance.hbVariations,
            ftCoords = instance.ftCoords,
        };
    }
}
