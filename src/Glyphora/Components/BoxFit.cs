using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Fits a text into its box. The first pass over it knows the width only: it finds the font size, breaks the lines and says how high the text would
/// like to be, which is what layouts ask for. The second one makes the text fit the height it got.
/// </summary>
sealed class BoxFit(GlyphoraBase text)
{
    /// <summary>A text this much higher than its box still fits.</summary>
    const float HeightTolerance = 0.01f;

    // What the passes found, and the sides of the box that they found it for.
    float firstWidth, firstFontSize, secondHeight;
    FitBudgets firstBudgets = FitBudgets.Identity;
    bool hasSecondPass;

    /// <summary>The lines are broken for the width of the box.</summary>
    public bool HasLines { get; private set; }

    /// <summary>The size of the latest pass; 0 before there was any.</summary>
    public float FontSize { get; private set; }

    public float PreferredHeight { get; private set; }

    public void Invalidate() => HasLines = hasSecondPass = false;

    /// <summary>There are no glyphs to be fitted.</summary>
    public void Reset()
    {
        Invalidate();
        if (text.SourceLength == 0) FontSize = text.ShapingFontSize;
        PreferredHeight = text.IsDocumentHost ? text.StrutLineHeight : 0;
    }

    /// <summary>The first pass.</summary>
    public void FitWidth(float width)
    {
        if (HasLines && GlyphoraBase.AreClose(width, firstWidth)) return;
        var processor = text.TextProcessor!;
        // Modifiers change glyphs as they were shaped. New line heights and gaps count in what is measured here.
        processor.ResetFitAdjustments();
        if (text.AttributeParser is { HasPendingReapply: true } parser) parser.ReApplyPending();
        firstBudgets = FitBudgets.Identity;
        firstFontSize = FontSize = !text.AutoSize ? text.FontSize : text.IsWindowed ? text.MinFontSize
            : FindSize(text.MinFontSize, text.MaxFontSize, text.WordWrap, width, float.PositiveInfinity, apply: true, out firstBudgets);
        processor.EnsureLines(width, firstFontSize, text.WordWrap);
        PreferredHeight = text.IsWindowed ? text.DocumentContentHeight : processor.GetPreferredHeight(firstFontSize);
        firstWidth = width;
        (HasLines, hasSecondPass) = (true, false);
    }

    /// <summary>The second pass: only a text that chooses its size may need another one.</summary>
    public void FitHeight(float width, float height)
    {
        if (!HasLines || !text.AutoSize || text.IsWindowed) return;
        var processor = text.TextProcessor!;
        if (height >= PreferredHeight - HeightTolerance)
        {
            hasSecondPass = false;
            FontSize = firstFontSize;
            if (processor.AppliedFit == firstBudgets) return;
            processor.ApplyFitAdjustments(firstBudgets);
        }
        else
        {
            if (hasSecondPass && GlyphoraBase.AreClose(height, secondHeight)) return;
            FontSize = FindSize(text.MinFontSize, text.MaxFontSize, text.WordWrap, width, height, apply: true, out _);
            secondHeight = height;
            hasSecondPass = true;
        }
        processor.EnsureLines(width, FontSize, text.WordWrap);
    }

    /// <summary>The largest font size that fits a box, whose sides may be infinite.</summary>
    public float FindSize(float min, float max, bool wrap, float width, float height, bool apply, out FitBudgets chosen)
    {
        chosen = FitBudgets.Identity;
        if (float.IsPositiveInfinity(height))
        {
            if (float.IsPositiveInfinity(width)) return max;
            if (wrap) return FitSolver.SolveWholeWord(text.TextProcessor!, text.LocalFitSteps, min, max, width, apply, out chosen);
        }
        width = Math.Min(width, TextProcessSettings.FloatMax);
        height = Math.Min(height, TextProcessSettings.FloatMax);
        return FitSolver.Solve(
            text.TextProcessor!, text.LocalFitSteps, min, max, width, height, text.CreateProcessSettings(width, height, max, wrap), apply, out chosen);
    }
}
