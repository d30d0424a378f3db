namespace Halvane;

/// <summary>
/// Finds the glyphs of a text, paragraph by paragraph. A paragraph is shaped again only when something that shaping depends on has changed: all of
/// it is in its key.
/// </summary>
sealed class ParagraphShaper(GlyphoraBuffers buffers, CharacterFonts fonts)
{
    [ThreadStatic] static PooledBuffer<TextRun> jobRuns;

    readonly ParagraphCache<ShapePayload> cache = new();

    // What the jobs read of the text's attributes. Null where the text has none.
    byte[]? languages;
    int[]? askedFonts;
    byte[]? featureIds;

    public RunShaper Runs { get; } = new(buffers, fonts);

    public int JobCount => cache.JobCount;

    /// <summary>Makes a job for each paragraph whose glyphs aren't known.</summary>
    public void Begin()
    {
        buffers.shapedRuns.FakeClear();
        buffers.shapedGlyphs.FakeClear();
        buffers.shapedGlyphs.EnsureCapacity(buffers.codepoints.count);

        featureIds = buffers.FontFeatureIds;
        languages = buffers.AttributeArray<byte>(AttributeKeys.Language);
        askedFonts = buffers.AttributeArray<int>(AttributeKeys.Font);

        var seed = ComputeSeed();
        cache.BeginPass(buffers.paragraphs.count);
        WordShapeCache.Prune(SharedFontCache.Version);
        for (var i = 0; i < buffers.paragraphs.count; i++)
        {
            ref var paragraph = ref buffers.paragraphs[i];
            paragraph.shapeHash = HashOf(paragraph, seed);
            cache.Request(i, paragraph.shapeHash, paragraph.cpCount);
        }
    }

    /// <summary>Shapes one paragraph. Jobs may run on any threads.</summary>
    public void RunJob(int job)
    {
        ref readonly var paragraph = ref buffers.paragraphs[cache.ParagraphOf(job)];
        ref var runs = ref jobRuns;
        runs.FakeClear();
        PooledBuffer<ShapedRun> shapedRuns = default;
        PooledBuffer<ShapedGlyph> shapedGlyphs = default;
        try
        {
            new RunItemizer
            {
                Fonts = fonts, Codepoints = buffers.codepoints.Span, Levels = buffers.bidiLevels.Span, Scripts = buffers.scripts.Span,
                GraphemeBreaks = buffers.graphemeBreaks.Span, Hidden = Hidden, FoundFonts = fonts.ids.data, Languages = languages, AskedFonts = askedFonts,
            }.Itemize(paragraph.cpStart, paragraph.CpEnd, ref runs);
            shapedRuns.EnsureCapacity(runs.count);
            shapedGlyphs.EnsureCapacity(paragraph.cpCount);
            Runs.Shape(
                runs.Span, buffers.codepoints.Span, paragraph.cpStart, paragraph.CpEnd, buffers.graphemeBreaks.Span, Hidden, featureIds,
                ref shapedRuns, ref shapedGlyphs);
        }
        catch
        {
            shapedRuns.Return();
            shapedGlyphs.Return();
            throw;
        }
        var payload = new ShapePayload(shapedRuns.data, shapedRuns.count, shapedGlyphs.data, shapedGlyphs.count);
        payload.Localize(paragraph.cpStart);
        cache.Complete(job, payload);
    }

    /// <summary>Puts the glyphs of all paragraphs together, once the jobs have run.</summary>
    public void Finish()
    {
        for (var i = 0; i < buffers.paragraphs.count; i++)
        {
            ref readonly var paragraph = ref buffers.paragraphs[i];
            Append(cache.Take(i, paragraph.shapeHash, paragraph.cpCount), paragraph.cpStart);
        }
        cache.EndPass();
    }

    public void Abort() => cache.AbortPass();

    /// <summary>Forgets what is known about the paragraphs.</summary>
    public void Clear() => cache.Clear();

    /// <summary>Adds a shaped paragraph to the text.</summary>
    public void Append(in ShapePayload payload, int cpStart)
    {
        ref var glyphs = ref buffers.shapedGlyphs;
        ref var runs = ref buffers.shapedRuns;
        var glyphStart = glyphs.count;
        glyphs.SetCount(glyphStart + payload.glyphCount);
        var added = glyphs.Span[glyphStart..];
        payload.glyphs.AsSpan(0, payload.glyphCount).CopyTo(added);
        foreach (ref var glyph in added) glyph.cluster += cpStart;

        runs.EnsureCapacity(runs.count + payload.runCount);
        foreach (var shaped in payload.runs.AsSpan(0, payload.runCount))
        {
            var run = shaped;
            run.range = new TextRange(run.range.start + cpStart, run.range.length);
            run.glyphStart += glyphStart;
            runs.Add(run);
        }
    }

    /// <summary>What the keys of all paragraphs have in common.</summary>
    public ulong ComputeSeed()
    {
        var hash = fonts.Provider.ShapeStateKey;
        hash = XxHash64.Combine(hash, (uint)GlyphoraFont.RuntimeMetricsRevision);
        hash = XxHash64.Combine(hash, BitConverter.SingleToUInt32Bits(buffers.shapingFontSize));
        hash = XxHash64.Combine(hash, fonts.SettingsLanguage);
        return XxHash64.Combine(hash, EmojiFont.Disabled ? 0 : 1u);
    }

    /// <summary>Directions and scripts come from the characters, so that the key of their analysis stands for all three.</summary>
    ulong HashOf(in Paragraph paragraph, ulong seed)
    {
        var (start, count) = (paragraph.cpStart, paragraph.cpCount);
        var hash = XxHash64.Combine(seed, paragraph.analysisHash);
        hash = XxHash64.Hash<int>(fonts.ids.data.AsSpan(start, count), hash);
        // The names keep the same numbers apart when they mean something else.
        if (languages is not null) hash = XxHash64.Hash<byte>(languages.AsSpan(start, count), XxHash64.Combine(hash, 'l'));
        if (askedFonts is not null) hash = XxHash64.Hash<int>(askedFonts.AsSpan(start, count), XxHash64.Combine(hash, 'f'));
        if (featureIds is not null) hash = XxHash64.Hash<byte>(featureIds.AsSpan(start, count), XxHash64.Combine(hash, 'o'));
        return CombineCollapsed(hash, Hidden, start, paragraph.CpEnd);
    }

    public static ulong CombineCollapsed(ulong hash, ReadOnlySpan<byte> hidden, int start, int end)
    {
        if (start >= end || hidden.IsEmpty) return hash;
        ulong collapsed = 0;
        var any = false;
        for (var i = start; i < end; i++)
        {
            if ((hidden[i] & HiddenClusterBits.Collapse) == 0) continue;
            collapsed = XxHash64.Combine(collapsed, (ulong)(i - start));
            any = true;
        }
        return any ? XxHash64.Combine(hash, collapsed) : hash;
    }

    /// <summary>The flags of hidden characters; empty unless there is one for every character.</summary>
    ReadOnlySpan<byte> Hidden => buffers.hiddenClusters.count >= buffers.codepoints.count ? buffers.hiddenClusters.Span : [];
}
