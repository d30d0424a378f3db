namespace Halvane;

/// <summary>
/// Says how high the lines of a text are and how far their baselines stand apart, and by that how high the text is. Lengths count in the size of the
/// layout.
/// </summary>
sealed class LineHeights(GlyphoraBuffers buffers, CharacterFonts fonts, HiddenLayout hidden)
{
    OrderedEvent<LineHeightModeContext>? resolving;
    OrderedEvent<LineHeightContext>? calculating;

    /// <summary>What the heights at hand were computed for; without a font size there are none.</summary>
    (float FontSize, LineHeightMode Mode, LeadingDistribution Distribution, float Scale, float FitScale) key = (-1, default, default, 0, 0);

    /// <summary>The height of the text before its box is trimmed.</summary>
    public float Total { get; private set; }
    public float FirstLine { get; private set; }
    public float LastLine { get; private set; }

    public BlockStack Stack { get; } = new(buffers);

    /// <summary>The room that modifiers want above the first line and below the last. Boxes in their place have their own.</summary>
    public float ReserveOver => buffers.lines.count == 0 || Stack.StartsText ? 0 : buffers.lines[0].overReserve;
    public float ReserveUnder => buffers.lines.count == 0 || Stack.EndsText ? 0 : buffers.lines[buffers.lines.count - 1].underReserve;

    /// <summary>Lets a listener choose how a line's height is found.</summary>
    public OrderedEvent<LineHeightModeContext> Resolving => resolving ??= new();

    /// <summary>Lets a listener change the height that was found.</summary>
    public OrderedEvent<LineHeightContext> Calculating => calculating ??= new();

    /// <summary>Characters with these bits take no room.</summary>
    byte LeftOut => (byte)(hidden.Mask | HiddenClusterBits.Collapse | buffers.CutBits);

    /// <summary>Whether a line is as high as without a character.</summary>
    public bool LeavesOut(int cluster) => HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, cluster, LeftOut);

    public void Release()
    {
        resolving?.Release();
        calculating?.Release();
    }

    /// <summary>There are other lines now.</summary>
    public void Forget() => key.FontSize = -1;

    /// <summary>The height of the text with its box trimmed. Computes the lines only if it was for something else.</summary>
    public float TextHeight(float fontSize, in LayoutSettings layout, float fitScale)
    {
        if (!IsFor(fontSize, layout, fitScale)) Compute(fontSize, layout, fitScale);
        return ComputedTextHeight(fontSize, layout);
    }

    public float ComputedTextHeight(float fontSize, in LayoutSettings layout) =>
        Total + ReserveOver + ReserveUnder
        - TextLayout.ComputeTrimAmount(FontLineMetrics.Of(fonts.Provider, fontSize), layout, FirstLine, LastLine, Stack.StartsText, Stack.EndsText);

    /// <summary>Measures the lines at hand and finds how far their baselines stand apart.</summary>
    /// <param name="fontSize">The size of the layout.</param>
    /// <param name="layout">Its settings.</param>
    /// <param name="fitScale">How much fitting lowers the lines.</param>
    public void Compute(float fontSize, in LayoutSettings layout, float fitScale)
    {
        Stack.ForgetEdges();
        key = (fontSize, layout.lineHeightMode, layout.leadingDistribution, layout.lineHeightScale, fitScale);
        (Total, FirstLine, LastLine) = (0, 0, 0);
        var lines = buffers.lines.Span;
        if (lines.IsEmpty) return;

        fonts.Provider.GetLineMetrics(fontSize, out var ascender, out var descender, out var primaryHeight);
        MeasureLines(fontSize, layout, primaryHeight, fitScale);
        ReserveForLargeLetters(ascender, descender);
        var hasBlocks = buffers.layoutBlocks.count > 0;
        var (first, last) = (0, lines.Length - 1);
        if (hasBlocks)
        {
            Stack.ComputeLineBoxes(layout.leadingDistribution, ascender, descender);
            while (first < lines.Length - 1 && lines[first].frame >= 0) first++;
            while (last > 0 && lines[last].frame >= 0) last--;
        }
        (FirstLine, LastLine) = (lines[first].advance, lines[last].advance);

        var steps = StepBaselines(layout.leadingDistribution);
        Total = hasBlocks ? Stack.Place(fontSize, ascender, descender) : steps + ascender - descender;
    }

    bool IsFor(float fontSize, in LayoutSettings layout, float fitScale) =>
        Math.Abs(fontSize - key.FontSize) < TextProcessor.CacheEpsilon
        && key.Mode == layout.lineHeightMode && key.Distribution == layout.leadingDistribution
        && Math.Abs(fitScale - key.FitScale) < TextProcessor.CacheEpsilon
        && (key.Mode != LineHeightMode.Scaled || Math.Abs(layout.lineHeightScale - key.Scale) < TextProcessor.CacheEpsilon);

    /// <summary>Leaves each line's own height in its advance.</summary>
    void MeasureLines(float fontSize, in LayoutSettings layout, float primaryHeight, float fitScale)
    {
        var sizes = buffers.AttributeArray<float>(AttributeKeys.Size);
        foreach (ref var line in buffers.lines.Span) line.overReserve = line.underReserve = line.gap = 0;
        for (var i = 0; i < buffers.lines.count; i++)
        {
            ref var line = ref buffers.lines[i];
            var seen = buffers.WithoutCuts(line.range);
            var (mode, scale) = (layout.lineHeightMode, layout.lineHeightScale);
            if (resolving is { HasSubscribers: true })
            {
                var context = new LineHeightModeContext
                {
                    lineIndex = i, startCluster = seen.start, endCluster = seen.End, mode = mode, scale = scale,
                };
                resolving.Invoke(ref context);
                (mode, scale) = (context.mode, context.scale);
            }

            var height = mode switch
            {
                LineHeightMode.Scaled => fontSize * scale,
                LineHeightMode.Content => TallestFontOnLine(line, seen, fontSize, primaryHeight),
                _ => primaryHeight,
            };
            if (sizes is not null) height *= MaxSizeScale(seen, sizes);

            if (calculating is { HasSubscribers: true })
            {
                var context = new LineHeightContext
                {
                    lineIndex = i, startCluster = seen.start, endCluster = seen.End, fontSize = fontSize, lineAdvance = height,
                };
                calculating.Invoke(ref context);
                height = context.lineAdvance;
            }
            line.advance = fitScale * height;
        }
    }

    /// <summary>The text begins and ends where its normal letters do. Larger ones in the first line and the last would be cut off there.</summary>
    void ReserveForLargeLetters(float ascender, float descender)
    {
        if (buffers.AttributeArray<float>(AttributeKeys.Size) is not { } sizes) return;
        ref var first = ref buffers.lines[0];
        ref var last = ref buffers.lines[buffers.lines.count - 1];
        if (first.frame < 0) first.overReserve = Math.Max(first.overReserve, ascender * (MaxSizeScale(buffers.WithoutCuts(first.range), sizes) - 1));
        if (last.frame < 0) last.underReserve = Math.Max(last.underReserve, -descender * (MaxSizeScale(buffers.WithoutCuts(last.range), sizes) - 1));
    }

    float TallestFontOnLine(in TextLine line, TextRange seen, float fontSize, float primaryHeight)
    {
        var tallest = primaryHeight;
        var fontId = 0;
        foreach (ref readonly var run in buffers.orderedRuns.Span.Slice(line.runStart, line.runCount))
        {
            if (run.fontId == fontId || !run.range.Overlaps(seen)) continue;
            fontId = run.fontId;
            if (fonts.Provider.GetFont(fontId) is not { } font) continue;
            var face = font.faceInfoField;
            var units = face.lineHeight > 0 ? face.lineHeight : (face.ascentLine - face.descentLine) * 1.2f;
            tallest = Math.Max(tallest, fonts.Provider.MetricScale(font, fontSize) * units);
        }
        return tallest;
    }

    /// <summary>What ends a line counts only where nothing else is, and what is hidden or replaced doesn't.</summary>
    float MaxSizeScale(TextRange line, float[] sizes)
    {
        var end = Math.Min(line.End, buffers.codepoints.count);
        while (end > line.start && UnicodeData.IsMandatoryBreakChar(buffers.codepoints[end - 1])) end--;
        var ignored = (byte)(LeftOut | HiddenClusterBits.Replacement);
        var largest = 0f;
        for (var i = line.start; i < end; i++)
            if (!HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, i, ignored)) largest = Math.Max(largest, sizes[i] > 0 ? sizes[i] : 1);
        return largest > 0 ? largest : end == line.start ? buffers.SizeOfEmptyLine(end, sizes) : 1;
    }

    /// <summary>Turns each line's advance from its height to the way to the next baseline; returns the sum.</summary>
    float StepBaselines(LeadingDistribution distribution)
    {
        var lines = buffers.lines.Span;
        var sum = 0f;
        for (var i = 0; i < lines.Length - 1; i++)
        {
            ref var line = ref lines[i];
            ref readonly var next = ref lines[i + 1];
            var leading = distribution switch
            {
                LeadingDistribution.LeadingAbove => next.advance,
                LeadingDistribution.LeadingBelow => line.advance,
                _ => (line.advance + next.advance) * 0.5f,
            };
            line.advance = Math.Max(0, next.overReserve + line.underReserve + line.gap + leading);
            sum += line.advance;
        }
        lines[^1].advance = 0;
        return sum;
    }
}
