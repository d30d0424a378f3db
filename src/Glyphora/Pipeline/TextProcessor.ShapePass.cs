/*
 * Gives each paragraph its glyphs, from the cache where its key is known and by a job where it is
 * not. PrepareShapePass empties the text's shaped buffers, makes the keys and lists a job for each
 * miss. RunShapeJob shapes one listed paragraph into arrays of its own. SpliceShapedParagraphs
 * comes last, after all jobs, and joins cached and new paragraphs in text order.
 */
namespace Halvane;

// Glyphs for the characters, paragraph by paragraph.
partial class TextProcessor
{
    /// <summary>
    /// Taken by reference in a job, so that an array that grew serves the thread's next job.
    /// </summary>
    [ThreadStatic] static PooledBuffer<TextRun> jobRunScratch;

    readonly ParagraphCache<ShapePayload> shapeCache = new();
    PooledBuffer<PendingJob<ShapePayload>> pendingShapes;

    // What the jobs read of the text's attributes. Null where the text has none.
    byte[]? passLangData;
    int[]? passFontData;
    byte[]? passFeatureIds;

    public int PendingShapeJobCount => pendingShapes.count;

    void PrepareShapePass()
    {
        buffers.shapedRuns.FakeClear();
        buffers.shapedGlyphs.FakeClear();
        buffers.shapedGlyphs.EnsureCapacity(buffers.codepoints.count);
        ReturnPending(ref pendingShapes);

        // These three come before the keys, because ComputeShapeHash mixes them in; the jobs read
        // them later.
        passFeatureIds = buffers.FontFeatureIds;
        passLangData = AttributeArray<byte>(AttributeKeys.Language);
        passFontData = AttributeArray<int>(AttributeKeys.Font);

        var seed = ComputeShapeSeed();
        shapeCache.BeginPass(buffers.paragraphs.count);
        WordShapeCache.Prune(SharedFontCache.Version);
        var hidden = PassHiddenSpan();
        for (var i = 0; i < buffers.paragraphs.count; i++)
        {
            ref var paragraph = ref buffers.paragraphs[i];
            paragraph.shapeHash = ComputeShapeHash(seed, paragraph, hidden);
            if (!shapeCache.Peek(paragraph.shapeHash, paragraph.cpCount)) pendingShapes.Add(new(i));
        }
    }

    /// <summary>The values of an attribute, one for each code point; null when no modifier has any.</summary>
    T[]? AttributeArray<T>(string key) => buffers.GetAttributeData<PooledArrayAttribute<T>>(key)?.buffer.data;

    public void RunShapeJob(int job)
    {
        ref readonly var paragraph = ref buffers.paragraphs[pendingShapes[job].paragraph];
        var hidden = PassHiddenSpan();
        ref var runs = ref jobRunScratch;
        runs.FakeClear();
        PooledBuffer<ShapedRun> shapedRuns = default;
        PooledBuffer<ShapedGlyph> shapedGlyphs = default;
        try
        {
            ItemizeRuns(
                paragraph.cpStart, paragraph.CpEnd, buffers.codepoints.Span, buffers.bidiLevels.Span, buffers.scripts.Span, buffers.graphemeBreaks.Span,
                passLangData, passFontData, fontIdOverrides.data, hidden, ref runs);
            shapedRuns.EnsureCapacity(runs.count);
            shapedGlyphs.EnsureCapacity(paragraph.cpCount);
            ShapeRunRange(
                runs.Span, buffers.codepoints.Span, paragraph.cpStart, paragraph.CpEnd, buffers.graphemeBreaks.Span, hidden, passFeatureIds,
                ref shapedRuns, ref shapedGlyphs);
        }
        catch
        {
            // No payload holds these arrays yet, so nobody else could return them.
            shapedRuns.Return();
            shapedGlyphs.Return();
            throw;
        }
        pendingShapes[job].payload = new(shapedRuns.data, shapedRuns.count, shapedGlyphs.data, shapedGlyphs.count);
    }

    void SpliceShapedParagraphs()
    {
        var job = 0;
        for (var i = 0; i < buffers.paragraphs.count; i++)
        {
            ref readonly var paragraph = ref buffers.paragraphs[i];
            // Jobs are listed in paragraph order, so one index is enough: with jobs for 1 and 3,
            // paragraphs 0 and 2 come from the cache.
            if (job < pendingShapes.count && pendingShapes[job].paragraph == i)
            {
                ref var done = ref pendingShapes[job++].payload;
                // The cache keeps positions relative to the paragraph, and AppendShape adds the
                // start: cluster 103 of a paragraph at 100 is kept as 3, and becomes 253 for one
                // at 250.
                done.Localize(paragraph.cpStart);
                shapeCache.Add(paragraph.shapeHash, paragraph.cpCount, done);
                AppendShape(done, paragraph.cpStart);
                // The cache holds the arrays now, so the pending entry must let go of them.
                done = default;
            }
            else AppendShape(shapeCache.Reuse(paragraph.shapeHash), paragraph.cpStart);
        }
        pendingShapes.Clear();
        shapeCache.EndPass();
    }
}
