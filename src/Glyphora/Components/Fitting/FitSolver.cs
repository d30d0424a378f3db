namespace Halvane;

/// <summary>
/// Finds the size in which a text fits its box, and how much of each step that takes: as little as possible, the first steps first, and only
/// when all together are not enough a smaller font.
/// </summary>
static class FitSolver
{
    const float FractionEpsilon = 1 / 256f;
    const int FractionIterations = 6;

    public static float Solve(
        TextProcessor processor, IReadOnlyList<FitStep>? steps, float minSize, float maxSize, float targetWidth, float targetHeight,
        TextProcessSettings settings, bool apply, out FitBudgets chosen)
    {
        settings = processor.PrepareSettings(settings);
        processor.BeginFitProbes();
        var size = maxSize;
        if (steps is not { Count: > 0 })
        {
            chosen = FitBudgets.Identity;
            size = processor.FindOptimalFontSizeCore(minSize, maxSize, targetWidth, targetHeight, settings, chosen);
        }
        else if (!TrySolve(processor, steps, FitProbe.Height(maxSize, targetWidth, targetHeight, settings), out chosen))
        {
            size = processor.FindOptimalFontSizeCore(minSize, maxSize, targetWidth, targetHeight, settings, chosen);
            // That size may need less than all there is.
            TrySolve(processor, steps, FitProbe.Height(size, targetWidth, targetHeight, settings), out chosen);
        }
        if (apply) processor.ApplyFitAdjustments(chosen);
        return size;
    }

    /// <summary>The largest size in which no word is cut. The height doesn't count.</summary>
    public static float SolveWholeWord(
        TextProcessor processor, IReadOnlyList<FitStep>? steps, float minSize, float maxSize, float targetWidth, bool apply, out FitBudgets chosen)
    {
        chosen = FitBudgets.Identity;
        processor.ResetFitAdjustments();
        processor.EnsureLines(targetWidth, maxSize, wordWrap: true);
        var cap = processor.WholeWordCap(targetWidth);
        if (cap < maxSize && targetWidth > 0 && steps is { Count: > 0 })
            cap = TrySolve(processor, steps, FitProbe.WholeWord(maxSize, targetWidth), out chosen)
                ? maxSize
                : processor.MeasureWholeWordCap(targetWidth, maxSize, chosen);
        if (apply) processor.ApplyFitAdjustments(chosen);
        return cap >= maxSize ? maxSize : Math.Max(cap, minSize);
    }

    /// <summary>Takes as many steps as the text needs to fit. False when all of them are not enough; then they are all chosen.</summary>
    public static bool TrySolve(TextProcessor processor, IReadOnlyList<FitStep> steps, in FitProbe probe, out FitBudgets chosen)
    {
        chosen = FitBudgets.Identity;
        if (probe.Measure(processor, chosen) <= probe.Target) return true;
        var trial = new Trial(processor, steps, probe);
        for (var i = 0; i < steps.Count; i++)
        {
            trial.Fractions[i] = 1;
            if (trial.Measure() > probe.Target) continue;
            trial.Minimize(i, tryZero: false);
            for (var earlier = 0; earlier < i; earlier++) trial.Minimize(earlier, tryZero: true);
            chosen = Compose(steps, trial.Fractions);
            return true;
        }
        chosen = Compose(steps, trial.Fractions);
        return false;
    }

    public static FitBudgets Compose(IReadOnlyList<FitStep> steps, ReadOnlySpan<float> fractions)
    {
        var budgets = FitBudgets.Identity;
        for (var i = 0; i < steps.Count; i++) steps[i].Apply(ref budgets, fractions[i]);
        return budgets;
    }

    /// <summary>Where the line through two measurements reaches the target; NaN when it doesn't fall.</summary>
    public static float InterpolateFraction((float At, float Value) a, (float At, float Value) b, float target)
    {
        if (!(Math.Abs(a.Value) < float.MaxValue && Math.Abs(b.Value) < float.MaxValue)) return float.NaN;
        var slope = (b.Value - a.Value) / (b.At - a.At);
        return slope < 0 ? b.At + (target - b.Value) / slope : float.NaN;
    }

    /// <summary>How much of each step is being tried.</summary>
    sealed class Trial(TextProcessor processor, IReadOnlyList<FitStep> steps, in FitProbe probe)
    {
        readonly FitProbe probe = probe;

        public float[] Fractions { get; } = new float[steps.Count];

        public float Measure() => probe.Measure(processor, Compose(steps, Fractions));

        /// <summary>Finds the least of one step that still does, the others being what they are.</summary>
        public void Minimize(int index, bool tryZero)
        {
            (float At, float Value) last = (float.NaN, float.NaN), beforeLast = last;
            if (tryZero)
            {
                last = (0, MeasureAt(index, 0));
                if (last.Value <= probe.Target) return;
            }
            var (low, high) = (0f, 1f);
            for (var i = 0; i < FractionIterations && high - low > FractionEpsilon; i++)
            {
                var candidate = InterpolateFraction(beforeLast, last, probe.Target);
                if (!(candidate > low && candidate < high)) candidate = (low + high) / 2;
                (beforeLast, last) = (last, (candidate, MeasureAt(index, candidate)));
                if (last.Value <= probe.Target) high = candidate;
                else low = candidate;
            }
            Fractions[index] = high;
        }

        float MeasureAt(int index, float fraction)
        {
            Fractions[index] = fraction;
            return Measure();
        }
    }
}
