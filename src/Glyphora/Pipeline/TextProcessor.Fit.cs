using System.Numerics;

namespace Halvane;

// What can be done to the glyphs of a text so that it fits its box, and measuring what it would be like.
partial class TextProcessor
{
    public FitBudgets AppliedFit { get; private set; } = FitBudgets.Identity;

    public void ApplyFitAdjustments(FitBudgets budgets) => ApplyFit(budgets, isProbe: false);
    public void ResetFitAdjustments() => ApplyFit(FitBudgets.Identity, isProbe: false);

    /// <summary>Forgets the adjustments without undoing them: the text is about to be shaped anew.</summary>
    public void DropFitState()
    {
        buffers.fitBaseAdvances.FakeClear();
        AppliedFit = FitBudgets.Identity;
    }

    /// <param name="budgets">The adjustments.</param>
    /// <param name="isProbe">Keeps the advances as they were shaped at hand: others will be tried.</param>
    void ApplyFit(in FitBudgets budgets, bool isProbe)
    {
        buffers.RestoreCuts();
        if (budgets != AppliedFit)
        {
            positionsValid = false;
            ref var shapedAdvances = ref buffers.fitBaseAdvances;
            if (budgets.trackingEm != AppliedFit.trackingEm || budgets.glyphScale != AppliedFit.glyphScale)
            {
                if (shapedAdvances.count == 0 && !budgets.IsAdvanceIdentity) CaptureAdvances();
                if (shapedAdvances.count > 0) WriteFitAdvances(budgets.glyphScale, budgets.trackingEm * buffers.shapingFontSize);
            }
            AppliedFit = budgets;
        }
        if (!isProbe && budgets.IsAdvanceIdentity) buffers.fitBaseAdvances.FakeClear();
    }

    void CaptureAdvances()
    {
        buffers.fitBaseAdvances.SetCount(buffers.shapedGlyphs.count);
        for (var i = 0; i < buffers.shapedGlyphs.count; i++) buffers.fitBaseAdvances[i] = buffers.shapedGlyphs[i].advanceX;
    }

    void WriteFitAdvances(float scale, float tracking)
    {
        for (var i = 0; i < buffers.shapedGlyphs.count; i++)
        {
            var advance = buffers.fitBaseAdvances[i];
            buffers.shapedGlyphs[i].advanceX = advance == 0 ? 0 : advance * scale + tracking; // marks stay on their letters
        }
        SumShapedWidths(ref buffers.cpWidths);
        ForgetPlainPass();
        hidden.Reset();
        InvalidateLayoutData();
    }

    /// <summary>The next trial breaks its lines anew.</summary>
    public void BeginFitProbes() => fitBreakValid = false;

    /// <summary>The height of the text at a size with adjustments; <see cref="float.MaxValue"/> when it is too wide.</summary>
    public float MeasureFitHeight(float fontSize, float targetWidth, in TextProcessSettings preparedSettings, in FitBudgets budgets)
    {
        if (!hasValidFirstPassData || !(buffers.shapingFontSize > 0)) return 0;
        ApplyFit(budgets, isProbe: true);
        return FitHeightAt(fontSize, targetWidth, preparedSettings);
    }

    /// <summary>The largest size at which no word has to be cut.</summary>
    public float WholeWordCap(float targetWidth) => BelowBoundary(SizeForWidth(maxUnbreakableDemand, targetWidth));

    public float MeasureWholeWordCap(float targetWidth, float fontSize, in FitBudgets budgets)
    {
        if (!hasValidFirstPassData || !(buffers.shapingFontSize > 0)) return float.MaxValue;
        ApplyFit(budgets, isProbe: true);
        EnsureFitBreak(fontSize, targetWidth, wordWrap: true);
        return WholeWordCap(targetWidth);
    }

    /// <summary>The size of the text with adjustments. Leaves its lines: see <see cref="SnapshotLayout"/>.</summary>
    public Vector2 MeasureSizeCore(float maxWidth, float fontSize, bool wordWrap, bool measureTrailingWhitespace, in FitBudgets budgets)
    {
        ApplyFit(budgets, isProbe: true);
        BreakForLayout(maxWidth, fontSize, wordWrap, buffers.cpWidths.Span);
        return new(MathF.Ceiling(WidestLine(measureTrailingWhitespace) * buffers.GetGlyphScale(fontSize)), GetPreferredHeight(fontSize));
    }

    float FitHeightAt(float fontSize, float targetWidth, in TextProcessSettings settings)
    {
        EnsureFitBreak(fontSize, targetWidth, settings.enableWordWrap);
        return MeasureCurrentLines(fontSize, targetWidth, settings);
    }

    /// <summary>Breaks for measuring only, unless the lines at hand are of the same width.</summary>
    void EnsureFitBreak(float fontSize, float targetWidth, bool wordWrap)
    {
        var width = BreakWidthFor(fontSize, targetWidth, wordWrap);
        var knowsBox = breakingLines is not { HasSubscribers: true } || CurrentBoxWidth == BoxWidthFor(fontSize, targetWidth);
        if (fitBreakValid && fitBreakMaxWidth == width && knowsBox) return;
        EnterBox(fontSize, targetWidth);
        BreakLines(width, buffers.cpWidths.Span, measureOnly: true);
    }

    float MeasureCurrentLines(float fontSize, float targetWidth, in TextProcessSettings settings)
    {
        if (fontSize > WidthCapAt(targetWidth, settings.enableWordWrap)) return float.MaxValue;
        ComputeLineHeights(fontSize, settings.layout);
        return heights.ComputedTextHeight(fontSize, settings.layout);
    }

    /// <summary>The largest size at which the text fits the width, wrapped anew or as it is.</summary>
    float WidthCapAt(float targetWidth, bool wordWrap) =>
        wordWrap ? SizeForWidth(maxUnbreakableDemand, targetWidth) : WidthCapOfCurrentLines(targetWidth);

    float WidthCapOfCurrentLines(float targetWidth) => SizeForWidth(WidestLine(measureTrailingWhitespace: false), targetWidth);

    /// <summary>The size at which something as wide as this when shaped fills the target.</summary>
    float SizeForWidth(float shapedWidth, float targetWidth) =>
        shapedWidth > 0 ? buffers.shapingFontSize * targetWidth / shapedWidth : float.MaxValue;

    float WidestLine(bool measureTrailingWhitespace)
    {
        var widest = blocks.HasAny ? blocks.ArrangedWidth() : 0;
        foreach (ref readonly var line in buffers.lines.Span)
            widest = Math.Max(widest, line.width + line.startMargin + (measureTrailingWhitespace ? line.trailingWhitespace : 0));
        return widest;
    }

    /// <summary>What a measurement changes of the layout.</summary>
    public readonly record struct LayoutSnapshot(LinesCacheKey Lines, bool PositionsValid, FitBudgets Fit);

    public LayoutSnapshot SnapshotLayout() => new(linesCache, positionsValid, AppliedFit);

    public void RestoreLayout(in LayoutSnapshot snapshot)
    {
        if (!hasValidFirstPassData) DropFitState();
        else
        {
            ApplyFit(snapshot.Fit, isProbe: false);
            if (snapshot.Lines.valid)
            {
                BreakForLayout(snapshot.Lines.width, snapshot.Lines.fontSize, snapshot.Lines.wordWrap, buffers.cpWidths.Span);
                if (snapshot.PositionsValid) Position();
                return;
            }
        }
        InvalidateLayoutData();
    }
}
