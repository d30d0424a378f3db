namespace Halvane;

// Lines for a width. Everything here counts in the size at which the text was shaped.
partial class TextProcessor
{
    LinesCacheKey linesCache;

    /// <summary>The width at hand lines were broken for, by layout or by a trial of a font size.</summary>
    float fitBreakMaxWidth;
    bool fitBreakValid;

    /// <summary>The widest stretch of the text that no line end may cut.</summary>
    float maxUnbreakableDemand;

    /// <summary>The widest such stretch of each paragraph.</summary>
    PooledBuffer<float> paragraphDemands;

    PooledBuffer<float> forcedCpWidths;

    /// <summary>That of the hyphen which is seen where a line ends at a soft one; 0 in a text without any.</summary>
    float hyphenWidth;

    public bool HasSoftHyphens => hyphenWidth > 0;

    /// <summary>The width that lines are being broken for, for who hears of them.</summary>
    public float CurrentLineBreakWidth { get; private set; }

    /// <summary>The width of the box that the text is being laid out in, wrapped or not; infinite when nothing bounds it.</summary>
    public float CurrentBoxWidth { get; private set; }

    /// <summary>Breaks the text into lines, unless it is so already. Width and size are those of the layout.</summary>
    public void EnsureLines(float width, float fontSize, bool wordWrap)
    {
        if (!hasValidFirstPassData || CanReuseLines(width, fontSize, wordWrap)) return;
        buffers.RestoreCuts();
        BreakForLayout(width, fontSize, wordWrap, buffers.cpWidths.Span);
    }

    public bool CanReuseLines(float width, float fontSize, bool wordWrap) => linesCache.Matches(width, fontSize, wordWrap);

    /// <summary>Breaks and places the text anew, for modifiers that changed advances after it was shaped.</summary>
    public void ForceRelayout()
    {
        if (!hasValidFirstPassData) return;
        ForgetPlainPass();
        SumShapedWidths(ref forcedCpWidths);
        var demand = maxUnbreakableDemand;
        InvalidateLayoutData();
        BreakForLayout(lastSettings.layout.maxWidth, lastSettings.fontSize, lastSettings.enableWordWrap, forcedCpWidths.Span);
        maxUnbreakableDemand = demand; // words that were cut out are to fit all the same
        PlaceGlyphs();
    }

    void BreakForLayout(float width, float fontSize, bool wordWrap, ReadOnlySpan<float> widths)
    {
        EnterBox(fontSize, width);
        BreakLines(BreakWidthFor(fontSize, width, wordWrap), widths, measureOnly: false);
        linesCache.Set(width, fontSize, wordWrap);
    }

    float BreakWidthFor(float fontSize, float width, bool wordWrap) =>
        wordWrap ? width / buffers.GetGlyphScale(fontSize) : TextProcessSettings.FloatMax;

    void EnterBox(float fontSize, float width)
    {
        CurrentBoxWidth = BoxWidthFor(fontSize, width);
        breakingLines?.Invoke();
    }

    float BoxWidthFor(float fontSize, float width) =>
        TextProcessSettings.IsUnbounded(width) ? float.PositiveInfinity : width / buffers.GetGlyphScale(fontSize);

    /// <summary>Breaks the lines, and once more without what listeners hide in answer to them.</summary>
    /// <param name="maxWidth">The room for a line.</param>
    /// <param name="widths">The width of each code point.</param>
    /// <param name="measureOnly">Leaves the runs of the lines in the order of the text.</param>
    void BreakLines(float maxWidth, ReadOnlySpan<float> widths, bool measureOnly)
    {
        buffers.positionedGlyphs.FakeClear();
        linesCache.valid = positionsValid = fitBreakValid = false;
        hidden.Reset();
        CurrentLineBreakWidth = maxWidth;

        if (!IsPlain) ForgetPlainPass();
        if (maxWidth == plainLinesWidth) KeepLines();
        else
        {
            (plainLinesWidth, areGlyphsPlaced) = (null, false);
            RunLineBreak(maxWidth, widths, measureOnly);
            if (plainPass is not null && !measureOnly) plainLinesWidth = maxWidth;
        }
        if (linesBroken is { HasSubscribers: true })
            try
            {
                hidden.BeginCollecting();
                linesBroken.Invoke();
                if (hidden.TryHide(widths))
                {
                    RunLineBreak(maxWidth, hidden.Widths, measureOnly);
                    linesBroken.Invoke();
                }
            }
            finally
            {
                hidden.EndBreaking();
            }
        (fitBreakMaxWidth, fitBreakValid) = (maxWidth, true);
    }

    /// <summary>The lines at hand are those that the text would get: an edit has mended them, or nothing was changed.</summary>
    void KeepLines()
    {
        buffers.SetLineGeometryCount(0);
        heights.Forget();
        maxUnbreakableDemand = 0;
        foreach (var demand in paragraphDemands.Span) maxUnbreakableDemand = Math.Max(maxUnbreakableDemand, demand);
    }

    void RunLineBreak(float maxWidth, ReadOnlySpan<float> widths, bool measureOnly)
    {
        var blocksDemand = 0f;
        if (blocks.HasAny) blocks.Arrange(maxWidth, LineBreakInputOf(widths), out blocksDemand);
        SortSegmentBreaks();
        paragraphDemands.SetCount(buffers.paragraphs.count);
        LineBreaker.BreakLines(
            WrapInputOf(widths), maxWidth, ref buffers.lines.data, out buffers.lines.count, ref buffers.orderedRuns.data, out buffers.orderedRuns.count,
            out maxUnbreakableDemand, measureOnly);
        if (buffers.codepoints.count == 0) buffers.lines.Add(new() { frame = -1, paragraphBaseLevel = (byte)(buffers.baseDirection is TextDirection.RightToLeft ? 1 : 0) });

        buffers.SetLineGeometryCount(0);
        heights.Forget();
        maxUnbreakableDemand = Math.Max(maxUnbreakableDemand, blocksDemand);
        if (blocks.HasAny) blocks.AssignLines();
    }

    LineBreakInput WrapInputOf(ReadOnlySpan<float> widths) => LineBreakInputOf(widths) with
    {
        Runs = buffers.shapedRuns.Span,
        Glyphs = buffers.shapedGlyphs.Span,
        Paragraphs = buffers.paragraphs.Span,
        ParagraphBoxes = blocks.ParagraphBoxes,
        ParagraphDemands = paragraphDemands.Span,
        SegmentBreaks = buffers.segmentBreaks.Span,
    };

    /// <summary>What the line breaker must know to measure any part of the text.</summary>
    LineBreakInput LineBreakInputOf(ReadOnlySpan<float> widths) => new()
    {
        CodePoints = buffers.codepoints.Span,
        Widths = widths,
        BreakTypes = buffers.breakOpportunities.Span,
        GraphemeBreaks = buffers.graphemeBreaks.Span,
        StartMargins = buffers.startMargins.count < buffers.codepoints.count ? default : buffers.startMargins.Span,
        HiddenClusters = hidden.Mask == 0 ? default : buffers.hiddenClusters.Span,
        HiddenMask = hidden.Mask,
        HyphenWidth = hyphenWidth,
    };

    /// <summary>Equal starts keep their order; there are few, and mostly they are in order.</summary>
    void SortSegmentBreaks()
    {
        var breaks = buffers.segmentBreaks.Span;
        for (var i = 1; i < breaks.Length; i++)
        {
            var moved = breaks[i];
            var at = i;
            for (; at > 0 && breaks[at - 1].start > moved.start; at--) breaks[at] = breaks[at - 1];
            breaks[at] = moved;
        }
    }
}
