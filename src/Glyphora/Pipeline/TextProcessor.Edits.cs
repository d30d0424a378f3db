namespace Halvane;

// A few words of a long text were changed. Where nobody has a hand in the glyphs but the font, the buffers of the last pass are mended where they
// lie: the words and their neighbours are analysed and shaped, their paragraph is wrapped, and all else moves over. The result is that of a whole
// pass. Whatever could reach further (another font, script, direction or paragraph) is left to one.
partial class TextProcessor
{
    /// <summary>A shorter text is done about as soon as a whole.</summary>
    const int MinEditedLength = 256;

    /// <summary>What a plain pass depends on, besides its characters.</summary>
    readonly record struct PlainKey(ulong ShapeSeed, int FontsVersion, int Dictionaries, TextDirection Direction);

    /// <summary>Set while the buffers hold what the fonts alone make of the text.</summary>
    PlainKey? plainPass;
    TextDirection passDirection;

    /// <summary>The width that the lines of the plain pass were wrapped for, and whether all glyphs that no edit has touched were placed on them.</summary>
    float? plainLinesWidth;
    bool areGlyphsPlaced;

    PooledBuffer<int> previousCodepoints;

    /// <summary>The buffers were mended: the later steps of this pass have nothing to do.</summary>
    bool isEdit;

    bool IsPlain =>
        analyzed is not { HasSubscribers: true } && shaped is not { HasSubscribers: true } && linesBroken is not { HasSubscribers: true }
        && layoutComplete is not { HasSubscribers: true } && !buffers.HasSayInGlyphs;

    PlainKey? KeyOfPass() => buffers.codepoints.count >= MinEditedLength && IsPlain
        ? new(shaper.ComputeSeed(), SharedFontCache.Version, SharedPipelineComponents.WordSegmentation.Revision, passDirection)
        : null;

    void ForgetPlainPass() => (plainPass, plainLinesWidth, areGlyphsPlaced) = (null, null, false);

    /// <summary>What an edit needs of the last pass, before the next one empties the buffers.</summary>
    readonly record struct LastPass(PlainKey Key, GlyphoraBuffers.Extent Extent, float? LinesWidth, bool AreGlyphsPlaced);

    LastPass? TakeLastPass()
    {
        if (plainPass is not { } key) return null;
        previousCodepoints.SetCount(buffers.codepoints.count);
        buffers.codepoints.Span.CopyTo(previousCodepoints.Span);
        var last = new LastPass(key, buffers.CurrentExtent, plainLinesWidth, areGlyphsPlaced);
        ForgetPlainPass();
        return last;
    }

    /// <summary>The new characters are in the buffers. After a refusal they are all that is.</summary>
    bool TryEdit(in LastPass last)
    {
        if (KeyOfPass() != last.Key) return false;
        var empty = buffers.CurrentExtent;
        buffers.CurrentExtent = last.Extent;
        if (!TextEdit.TryFind(previousCodepoints.Span, buffers, out var edit) || !TryAnalyze(edit) || !TryShape(edit, out var addedGlyphs))
        {
            buffers.CurrentExtent = empty;
            buffers.variationMap?.Clear();
            return false;
        }

        (plainLinesWidth, areGlyphsPlaced) = (last.LinesWidth, last.AreGlyphsPlaced);
        if (areGlyphsPlaced) MovePlacedGlyphs(edit, addedGlyphs);
        if (plainLinesWidth is { } width) Rewrap(edit, addedGlyphs, width);
        else buffers.lines.count = buffers.orderedRuns.count = 0;
        return true;
    }

    /// <summary>False unless the new words are of the direction, script and font of their run.</summary>
    bool TryAnalyze(in TextEdit edit)
    {
        var (start, removed, added) = (edit.Start, edit.Removed, edit.Added);
        var script = buffers.scripts[start];
        if (!script.IsWordCacheable() || buffers.scripts.Span.Slice(start, removed).ContainsAnyExcept(script)) return false;

        // The character after the words has a say in the boundary before it.
        var codepoints = buffers.codepoints.Span[start..Math.Min(start + added + 1, buffers.codepoints.count)];
        var found = analyzer.Analyze(codepoints);
        try
        {
            if (found.levels.AsSpan(0, codepoints.Length).ContainsAnyExcept((byte)0)
                || found.scripts.AsSpan(0, codepoints.Length).ContainsAnyExcept(script)) return false;
            SharedPipelineComponents.WordSegmentation.Process(codepoints, found.scripts, found.breaks, found.words, found.graphemes);
            buffers.bidiLevels.Splice(start, removed, added).Clear();
            buffers.scripts.Splice(start, removed, added).Fill(script);
            found.breaks.AsSpan(1, added).CopyTo(buffers.breakOpportunities.Splice(start + 1, removed, added));
            found.graphemes.AsSpan(1, added).CopyTo(buffers.graphemeBreaks.Splice(start + 1, removed, added));
            found.words.AsSpan(1, added).CopyTo(buffers.wordBoundaries.Splice(start + 1, removed, added));
        }
        finally
        {
            found.Return();
        }

        ref var paragraph = ref buffers.paragraphs[edit.Paragraph];
        paragraph = new() { cpStart = paragraph.cpStart, cpCount = paragraph.cpCount + edit.Shift };
        foreach (ref var later in buffers.paragraphs.Span[(edit.Paragraph + 1)..]) later.cpStart += edit.Shift;

        return !fonts.ResolveEdit(start, removed, added).ContainsAnyExcept(buffers.shapedRuns[edit.Run].fontId);
    }

    /// <summary>False when the font lets the edit show beyond its neighbours.</summary>
    bool TryShape(in TextEdit edit, out int addedGlyphs)
    {
        ref var run = ref buffers.shapedRuns[edit.Run];
        var glyphs = (ReadOnlySpan<ShapedGlyph>)buffers.shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount);
        var first = GlyphsBefore(glyphs, edit.Start);
        var before = glyphs[first..GlyphsBefore(glyphs, edit.Start + edit.Removed)];

        PooledBuffer<ShapedRun> runs = default;
        PooledBuffer<ShapedGlyph> shapedGlyphs = default;
        try
        {
            // The space after the last word is shaped along, for the two may be kerned, and stays as it was.
            var words = new TextRun
            {
                range = new(edit.Start, edit.Added + (edit.CutsAtEnd ? 1 : 0)), language = run.language, script = buffers.scripts[edit.Start], fontId = run.fontId,
            };
            var paragraph = buffers.paragraphs[edit.Paragraph];
            shaper.Runs.Shape([words], buffers.codepoints.Span, paragraph.cpStart, paragraph.CpEnd, buffers.graphemeBreaks.Span, [], null, ref runs, ref shapedGlyphs);
            var after = shapedGlyphs.Span[..GlyphsBefore(shapedGlyphs.Span, edit.Start + edit.Added)];
            addedGlyphs = after.Length - before.Length;
            if (!edit.KeepsItsEdges(before, after)) return false;

            first += run.glyphStart;
            after.CopyTo(buffers.shapedGlyphs.Splice(first, before.Length, after.Length));
            var shift = edit.Shift;
            foreach (ref var glyph in buffers.shapedGlyphs.Span[(first + after.Length)..]) glyph.cluster += shift;
            buffers.cpWidths.Splice(edit.Start, edit.Removed, edit.Added).Clear();
            foreach (ref readonly var glyph in after) buffers.cpWidths[glyph.cluster] += glyph.advanceX;
        }
        finally
        {
            runs.Return();
            shapedGlyphs.Return();
        }

        run.range = new(run.range.start, run.range.length + edit.Shift);
        run.glyphCount += addedGlyphs;
        buffers.SumRunWidths(new(ref run));
        Move(buffers.shapedRuns.Span[(edit.Run + 1)..], edit.Shift, addedGlyphs);
        return true;
    }

    static int GlyphsBefore(ReadOnlySpan<ShapedGlyph> glyphs, int codepoint) => LineWriter.CountLeading(glyphs, isRtl: false, codepoint);

    static void Move(Span<ShapedRun> runs, int codepoints, int glyphs)
    {
        foreach (ref var run in runs) (run.range, run.glyphStart) = (new(run.range.start + codepoints, run.range.length), run.glyphStart + glyphs);
    }

    /// <summary>Makes room for those of the edit's paragraph, which will be placed anew.</summary>
    void MovePlacedGlyphs(in TextEdit edit, int addedGlyphs)
    {
        ref var placed = ref buffers.positionedGlyphs;
        var run = buffers.shapedRuns[edit.Run];
        placed.count = buffers.shapedGlyphs.count - addedGlyphs;
        placed.Splice(run.glyphStart, run.glyphCount - addedGlyphs, run.glyphCount);
        var shift = edit.Shift;
        foreach (ref var glyph in placed.Span[(run.glyphStart + run.glyphCount)..])
        {
            glyph.cluster += shift;
            glyph.shapedGlyphIndex += addedGlyphs;
        }
        placed.FakeClear();
    }

    /// <summary>Gives the paragraph of an edit new lines.</summary>
    void Rewrap(in TextEdit edit, int addedGlyphs, float width)
    {
        var paragraph = buffers.paragraphs[edit.Paragraph];
        var firstLine = buffers.FirstLineFrom(paragraph.cpStart);
        var endLine = edit.Paragraph + 1 < buffers.paragraphs.count ? buffers.FirstLineFrom(paragraph.CpEnd - edit.Shift) : buffers.lines.count;
        var firstRun = buffers.lines[firstLine].runStart;
        var endRun = endLine < buffers.lines.count ? buffers.lines[endLine].runStart : buffers.orderedRuns.count;

        PooledBuffer<TextLine> lines = default;
        PooledBuffer<ShapedRun> runs = default;
        var input = WrapInputOf(buffers.cpWidths.Span) with { Paragraphs = [paragraph], ParagraphDemands = paragraphDemands.Span.Slice(edit.Paragraph, 1) };
        LineBreaker.BreakLines(input, width, ref lines.data!, out lines.count, ref runs.data!, out runs.count, out _);

        Move(buffers.orderedRuns.Span[endRun..], edit.Shift, addedGlyphs);
        foreach (ref var line in buffers.lines.Span[endLine..])
        {
            line.range = new(line.range.start + edit.Shift, line.range.length);
            line.runStart += runs.count - (endRun - firstRun);
            line.glyphStart += addedGlyphs;
        }
        foreach (ref var line in lines.Span) line.runStart += firstRun;
        lines.Span.CopyTo(buffers.lines.Splice(firstLine, endLine - firstLine, lines.count));
        runs.Span.CopyTo(buffers.orderedRuns.Splice(firstRun, endRun - firstRun, runs.count));
        lines.Return();
        runs.Return();
    }
}
