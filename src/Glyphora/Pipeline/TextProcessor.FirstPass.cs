namespace Halvane;

// From text to glyphs. Three steps in order, and between them jobs, one for each paragraph that is new: these may run on any threads at once,
// those of many texts together.
partial class TextProcessor
{
    /// <summary>Runs the whole first pass here and now, unless the last one still holds.</summary>
    public void EnsureFirstPass(ReadOnlySpan<char> text, TextProcessSettings settings)
    {
        if (!BeginFirstPassA(text, settings)) return;
        for (var i = 0; i < analyzer.JobCount; i++) RunAnalysisJob(i);
        BeginFirstPassB();
        for (var i = 0; i < shaper.JobCount; i++) RunShapeJob(i);
        FinishFirstPass();
    }

    public int PendingAnalysisJobCount => analyzer.JobCount;
    public int PendingShapeJobCount => shaper.JobCount;

    public void RunAnalysisJob(int job) => analyzer.RunJob(job);
    public void RunShapeJob(int job) => shaper.RunJob(job);

    /// <summary>Reads the text. False when nothing else is to be done: the last pass still holds, or the text is empty.</summary>
    public bool BeginFirstPassA(ReadOnlySpan<char> text, TextProcessSettings settings)
    {
        GlyphoraDebug.Increment(ref GlyphoraDebug.TextProcessor_EnsureShapingCount);
        if (hasValidFirstPassData) return false;
        var last = TakeLastPass();
        DropFitState();
        buffers.Reset();
        if (text.IsEmpty && !settings.hasLineWhileEmpty)
        {
            configureSettings?.Invoke(ref settings);
            (LayoutBounds, ResultWidth, ResultHeight) = (default, 0, 0);
            PublishEmptyBaseDirection(settings.baseDirection);
            return false;
        }

        GlyphoraDebug.Increment(ref GlyphoraDebug.TextProcessor_DoFullShapingCount);
        fonts.Provider.SetFontSize(settings.fontSize);
        buffers.shapingFontSize = settings.fontSize;
        buffers.variationMap?.Clear();
        hidden.Reset();
        fonts.RefreshLanguage();

        analyzer.Read(text);
        buffers.PrepareAttributes();
        parsed?.Invoke();
        spelled?.Invoke();
        if (text.ContainsAny((char)UnicodeData.SoftHyphen, (char)UnicodeData.ZeroWidthSpace)) buffers.SeparateLettersAtHiddenBreaks();
        if (text.Contains((char)UnicodeData.SoftHyphen)) buffers.RequestVirtualCodepoint(UnicodeData.Hyphen);
        configureSettings?.Invoke(ref settings);
        passDirection = settings.baseDirection;
        isEdit = last is not null && TryEdit(last.Value);
        if (!isEdit) analyzer.Begin(passDirection);
        return true;
    }

    public void BeginFirstPassB()
    {
        if (isEdit) return;
        analyzer.Finish();
        analyzed?.Invoke();
        fonts.Resolve();
        shaper.Begin();
    }

    public void FinishFirstPass()
    {
        lineWidthReserve = 0;
        if (!isEdit) shaper.Finish();
        // Asked before the listeners run: one of them may leave when it has done its work.
        var key = KeyOfPass();
        shaped?.Invoke();
        hyphenWidth = buffers.codepoints.Span.IndexOf(UnicodeData.SoftHyphen) is >= 0 and var first
            && buffers.TryResolveInjectedGlyph(fonts.Provider, UnicodeData.Hyphen, first, buffers.shapingFontSize, out var hyphen) ? hyphen.Advance : 0;
        if (!isEdit)
        {
            SumShapedWidths(ref buffers.cpWidths);
            SetTabs();
        }
        plainPass = key;
        hasValidFirstPassData = true;
    }

    /// <summary>Must follow when a step or job has thrown.</summary>
    public void AbortFirstPass()
    {
        InvalidateFirstPassData();
        ForgetPlainPass();
        analyzer.Abort();
        shaper.Abort();
    }

    public void InvalidateFirstPassData()
    {
        hasValidFirstPassData = false;
        InvalidateLayoutData();
    }

    public void InvalidateLayoutData()
    {
        linesCache.valid = false;
        positionsValid = false;
        fitBreakValid = false;
        maxUnbreakableDemand = 0;
    }

    public void InvalidatePositionedGlyphs() => positionsValid = false;

    /// <summary>The direction of a text without characters.</summary>
    public void PublishEmptyBaseDirection(TextDirection configured) =>
        buffers.baseDirection = configured == TextDirection.RightToLeft ? TextDirection.RightToLeft : TextDirection.LeftToRight;

    /// <summary>Forgets what was found out about the paragraphs: the next pass starts from nothing.</summary>
    public void ReleaseParagraphCaches()
    {
        ForgetPlainPass();
        previousCodepoints.Return();
        analyzer.Clear();
        shaper.Clear();
    }

    /// <summary>Shapes text that stands by itself, such as a reading above a word: see <see cref="RunShaper.ShapeIsolated"/>.</summary>
    public void ShapeIsolatedRun(
        ReadOnlySpan<int> codepoints, float sizeScale, ref PooledBuffer<ShapedGlyph> outGlyphs, ref PooledBuffer<int> outGlyphFonts,
        out float totalWidth, int uniformFontId = 0, HB.hb_feature_t[]? features = null) =>
        shaper.Runs.ShapeIsolated(codepoints, sizeScale, ref outGlyphs, ref outGlyphFonts, out totalWidth, uniformFontId, features);
}
