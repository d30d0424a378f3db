namespace Halvane;

// The largest font size at which a text fits a box. Height grows with the size in steps, wherever a word moves to the next line, so the search
// reasons about the lines at hand and breaks anew only where these can't tell.
partial class TextProcessor
{
    const float FitSizeEpsilon = 0.001f;

    /// <summary>Keeps sizes that were computed on the right side of a limit.</summary>
    const float FitBoundaryGuard = 0.0001f;
    const int FitStallLimit = 4;

    static float BelowBoundary(float size) => size >= float.MaxValue ? size : size * (1 - FitBoundaryGuard);
    static float AboveBoundary(float size) => size * (1 + FitBoundaryGuard);

    /// <summary>The size, at least the smallest one. Leaves the lines of that size as the text's lines.</summary>
    public float FindOptimalFontSizeCore(
        float minSize, float maxSize, float targetWidth, float targetHeight, in TextProcessSettings baseSettings, in FitBudgets budgets)
    {
        if (!(targetHeight > 0) || !(targetWidth > 0) || !hasValidFirstPassData || !(buffers.shapingFontSize > 0)) return minSize;
        ApplyFit(budgets, isProbe: true);
        fitBreakValid = false;
        var size = SolveFontSize(minSize, maxSize, targetWidth, targetHeight, baseSettings);
        var lineCount = buffers.lines.count;
        CommitLines(size, baseSettings);
        if (buffers.lines.count <= lineCount || size <= minSize) return size;

        // Right at the edge a word slipped to a line of its own.
        size = SolveFontSize(minSize, Math.Max(minSize, BelowBoundary(size)), targetWidth, targetHeight, baseSettings);
        CommitLines(size, baseSettings);
        return size;

        void CommitLines(float size, in TextProcessSettings settings)
        {
            BreakForLayout(targetWidth, size, settings.enableWordWrap, buffers.cpWidths.Span);
            ComputeLineHeights(size, settings.layout);
        }
    }

    float SolveFontSize(float minSize, float maxSize, float targetWidth, float targetHeight, in TextProcessSettings settings)
    {
        if (!(minSize < maxSize)) return minSize;
        (float Size, float Height) fits = (float.NaN, 0), fails = (float.PositiveInfinity, 0);
        var widthCap = 0f;
        var interval = float.PositiveInfinity;
        var stalls = 0;
        for (var probe = maxSize; ;)
        {
            var height = FitHeightAt(probe, targetWidth, settings);
            var estimate = float.NaN;
            if (height <= targetHeight)
            {
                // The same lines may still fit in a larger size.
                var cap = Math.Min(maxSize, BelowBoundary(fails.Size));
                widthCap = WidthCapOfCurrentLines(targetWidth);
                var next = widthCap < cap ? BelowBoundary(widthCap) : cap;
                fits = (probe, height);
                if (next > probe)
                {
                    var nextHeight = MeasureCurrentLines(next, targetWidth, settings);
                    if (nextHeight <= targetHeight) fits = (next, nextHeight);
                    else
                    {
                        var between = BelowBoundary(InterpolateSize(fits, (next, nextHeight), targetHeight));
                        if (!(between > probe)) return probe;
                        if (between < next && MeasureCurrentLines(between, targetWidth, settings) <= targetHeight) return between;
                        fails = (next, nextHeight);
                    }
                }
                if (fits.Size >= cap) return fits.Size;
                estimate = ModelFittingSize(fits, fails, targetHeight);
            }
            else
            {
                fails = (probe, height);
                if (height < float.MaxValue)
                {
                    var half = (probe * 0.5f, MeasureCurrentLines(probe * 0.5f, targetWidth, settings));
                    estimate = BelowBoundary(InterpolateSize(half, fails, targetHeight));
                }
            }

            var least = float.IsNaN(fits.Size) ? minSize : fits.Size;
            if (fails.Size - least <= fails.Size * FitSizeEpsilon) return least;
            if (fails.Height == float.MaxValue)
            {
                estimate = BelowBoundary(WidthCapAt(targetWidth, settings.enableWordWrap));
                if (estimate <= least) return least;
            }

            if (fails.Size - least <= interval)
            {
                interval = (fails.Size - least) * 0.5f;
                stalls = 0;
            }
            else if (++stalls == FitStallLimit)
            {
                stalls = 0;
                estimate = (fails.Size + least) * 0.5f;
            }

            var floor = float.IsNaN(fits.Size) ? minSize : AboveBoundary(widthCap);
            if (!(estimate > floor)) estimate = floor;
            probe = estimate < fails.Size ? estimate : (fails.Size + least) * 0.5f;
        }
    }

    /// <summary>Where the straight line through two sizes reaches the height; NaN when it doesn't rise.</summary>
    static float InterpolateSize((float Size, float Height) a, (float Size, float Height) b, float targetHeight)
    {
        var slope = (b.Height - a.Height) / (b.Size - a.Size);
        return slope > 0 ? (targetHeight - a.Height) / slope + a.Size : float.NaN;
    }

    /// <summary>As if the height grew with the size and the number of lines with it.</summary>
    static float ModelFittingSize((float Size, float Height) fits, (float Size, float Height) fails, float targetHeight)
    {
        var growth = (fails.Height / fails.Size - fits.Height / fits.Size) / (fails.Size - fits.Size);
        var line = fits.Height / fits.Size - fits.Size * growth;
        var q = line + MathF.Sqrt(4 * growth * targetHeight + line * line);
        return q > 0 ? 2 * targetHeight / q : float.NaN;
    }
}
