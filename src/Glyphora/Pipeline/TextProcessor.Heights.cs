/*
 * Turns the lines at hand into a text height, and into the distance from each baseline to the
 * next. GetPreferredHeight reuses heightCache when size, layout and fit scale match; otherwise
 * ComputeLineHeights measures each line and then spaces the baselines. A line's advance changes
 * its meaning on the way: MeasureLines leaves the line's own height there, and StepBaselines
 * overwrites it with the step to the next line. Whatever needs the own heights must therefore run
 * between the two. Listeners may add reserves and gaps during measuring, and StepBaselines works
 * them into the steps.
 */
namespace Halvane;

// How high the lines are and how far their baselines stand apart. From here on lengths count in the size of the layout.
partial class TextProcessor
{
    LineHeightCache heightCache = LineHeightCache.Empty;

    /// <summary>Keeps room above and below a line. Only within <see cref="OnCalculateLineHeight"/>.</summary>
    public void ReserveLineSpace(int lineIndex, float over, float under)
    {
        // As an unsigned number a negative index becomes huge, so one comparison turns away both
        // ends of the range.
        if ((uint)lineIndex >= (uint)buffers.lines.count) return;
        ref var line = ref buffers.lines[lineIndex];
        // The largest request wins, so two listeners asking for 3 and 5 get 5, while gaps in
        // AddLineGap add up to 8.
        line.overReserve = Math.Max(line.overReserve, over);
        line.underReserve = Math.Max(line.underReserve, under);
    }

    /// <summary>Moves the lines after a line further down, or up. Only within <see cref="OnCalculateLineHeight"/>.</summary>
    public void AddLineGap(int lineIndex, float amount)
    {
        if ((uint)lineIndex < (uint)buffers.lines.count) buffers.lines[lineIndex].gap += amount;
    }

    /// <summary>
    /// StepBaselines only counts reserves between two lines. What the first line keeps above itself
    /// and the last below itself is added here, unless the stack reports that it starts or ends the
    /// text.
    /// </summary>
    float BlockOverReserve => buffers.lines.count == 0 || stack.StartsText ? 0 : buffers.lines[0].overReserve;
    float BlockUnderReserve => buffers.lines.count == 0 || stack.EndsText ? 0 : buffers.lines[buffers.lines.count - 1].underReserve;

    /// <summary>The height of the lines at hand, at a font size.</summary>
    public float GetPreferredHeight(float fontSize)
    {
        // Breaks no lines itself: without valid lines the height is 0.
        if (!linesCache.valid) return 0;
        var settings = PrepareSettings(new() { layout = LayoutSettings.Default, fontSize = fontSize });
        if (!heightCache.MatchesFor(fontSize, settings.layout, AppliedFit.lineHeightScale)) ComputeLineHeights(fontSize, settings.layout);
        return HeightFromComputedLines(fontSize, settings.layout);
    }

    /// <summary>Lets listeners have their say about settings.</summary>
    public TextProcessSettings PrepareSettings(TextProcessSettings settings)
    {
        configureSettings?.Invoke(ref settings);
        return settings;
    }

    float HeightFromComputedLines(float fontSize, in LayoutSettings layout) =>
        heightCache.rawHeight + BlockOverReserve + BlockUnderReserve
        - TextLayout.ComputeTrimAmount(
            FontLineMetrics.Of(fonts.Provider, fontSize), layout, heightCache.effectiveFirstLineHeight, heightCache.effectiveLastLineHeight,
            stack.StartsText, stack.EndsText);

    void ComputeLineHeights(float fontSize, in LayoutSettings layout)
    {
        stack.ForgetEdges();
        // The key is stored before the check for lines, so a text without any still gets a
        // matching cache, with all heights 0.
        heightCache = LineHeightCache.Key(fontSize, layout, AppliedFit.lineHeightScale);
        var lines = buffers.lines.Span;
        if (lines.IsEmpty) return;

        fonts.Provider.GetLineMetrics(fontSize, out var ascender, out var descender, out var primaryHeight);
        MeasureLines(fontSize, layout, primaryHeight);
        var (first, last) = (0, lines.Length - 1);
        if (blocks.HasAny)
        {
            stack.ComputeLineBoxes(layout.leadingDistribution, ascender, descender);
            while (first < lines.Length - 1 && lines[first].frame >= 0) first++;
            while (last > 0 && lines[last].frame >= 0) last--;
        }
        heightCache.mainAscender = ascender;
        heightCache.mainDescender = descender;
        // Read before StepBaselines, which replaces these heights and sets the last advance to 0.
        heightCache.effectiveFirstLineHeight = lines[first].advance;
        heightCache.effectiveLastLineHeight = lines[last].advance;

        // Runs with blocks too, although its sum is unused then, because it also rewrites the
        // advances. Without blocks, heights 10, 14 and 10 split evenly give steps 12 and 12; with
        // ascender 8 and descender -2 the raw height is 24 + 8 + 2 = 34.
        var steps = StepBaselines(layout.leadingDistribution);
        heightCache.rawHeight = blocks.HasAny ? stack.Place(fontSize, ascender, descender) : steps + ascender - descender;
    }

    /// <summary>Leaves each line's own height in its advance.</summary>
    void MeasureLines(float fontSize, in LayoutSettings layout, float primaryHeight)
    {
        var sizes = buffers.AttributeArray<float>(AttributeKeys.Size);
        foreach (ref var line in buffers.lines.Span) line.overReserve = line.underReserve = line.gap = 0;
        for (var i = 0; i < buffers.lines.count; i++)
        {
            ref var line = ref buffers.lines[i];
            // Taken from the layout afresh for each line, so a listener's change holds for that
            // line alone.
            var (mode, scale) = (layout.lineHeightMode, layout.lineHeightScale);
            if (resolveLineHeight is { HasSubscribers: true })
            {
                var context = new LineHeightModeContext
                {
                    lineIndex = i, startCluster = line.range.start, endCluster = line.range.End, mode = mode, scale = scale,
                };
                resolveLineHeight.Invoke(ref context);
                (mode, scale) = (context.mode, context.scale);
            }

            var height = mode switch
            {
                LineHeightMode.Scaled => fontSize * scale,
                LineHeightMode.Content => TallestFontOnLine(line, fontSize, primaryHeight),
                _ => primaryHeight,
            };
            // The size scale applies in every mode: size 20 at line scale 1.5 gives 30, and a
            // character of size scale 2 makes it 60.
            if (sizes is not null) height *= MaxSizeScaleOnLine(line, sizes);

            if (calculateLineHeight is { HasSubscribers: true })
            {
                var context = new LineHeightContext
                {
                    lineIndex = i, startCluster = line.range.start, endCluster = line.range.End, fontSize = fontSize, lineAdvance = height,
                };
                calculateLineHeight.Invoke(ref context);
                height = context.lineAdvance;
            }
            // The fit scale comes after the listeners, so it also shrinks or stretches a height
            // they set. Reserves and gaps are not scaled.
            line.advance = AppliedFit.lineHeightScale * height;
        }
    }

    float TallestFontOnLine(in TextLine line, float fontSize, float primaryHeight)
    {
        // Starting here means that fonts on the line can only raise the height above the primary
        // one.
        var tallest = primaryHeight;
        var fontId = 0;
        foreach (ref readonly var run in buffers.orderedRuns.Span.Slice(line.runStart, line.runCount))
        {
            if (run.fontId == fontId) continue;
            fontId = run.fontId;
            if (fonts.Provider.GetFont(fontId) is not { } font) continue;
            var face = font.faceInfoField;
            // A font that states no line height gets 1.2 times its extent: ascent 80 and descent
            // -20 make 120.
            var units = face.lineHeight > 0 ? face.lineHeight : (face.ascentLine - face.descentLine) * 1.2f;
            tallest = Math.Max(tallest, fonts.Provider.MetricScale(font, fontSize) * units);
        }
        return tallest;
    }

    /// <summary>What ends a line doesn't count, nor what is hidden or replaced.</summary>
    float MaxSizeScaleOnLine(in TextLine line, float[] sizes)
    {
        var end = Math.Min(line.range.End, buffers.codepoints.count);
        while (end > line.range.start && UnicodeData.IsMandatoryBreakChar(buffers.codepoints[end - 1])) end--;
        var ignored = (byte)(hidden.Mask | HiddenClusterBits.Replacement);
        // A size of 0 or less counts as 1. Sizes 0 and 0.5 thus give 1, 0.5 alone gives 0.5, and a
        // line with nothing to count gives 1.
        var largest = 0f;
        for (var i = line.range.start; i < end; i++)
            if (!HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, i, ignored)) largest = Math.Max(largest, sizes[i] > 0 ? sizes[i] : 1);
        return largest > 0 ? largest : 1;
    }

    /// <summary>Turns each line's advance from its height to the way to the next baseline; returns the sum.</summary>
    float StepBaselines(LeadingDistribution distribution)
    {
        var lines = buffers.lines.Span;
        var sum = 0f;
        // Goes forward, since each step needs the next line's own height before that is
        // overwritten. The last line must exist, which ComputeLineHeights ensures by returning
        // early on none.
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
            // A negative gap can pull a line up to the baseline before it but no further: heights
            // 20 and 30 split evenly with a gap of -40 give 0, not -15.
            line.advance = Math.Max(0, next.overReserve + line.underReserve + line.gap + leading);
            sum += line.advance;
        }
        lines[^1].advance = 0;
        return sum;
    }
}
