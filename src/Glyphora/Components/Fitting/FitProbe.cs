namespace Halvane;

/// <summary>A question to a text: does it fit, with such and such adjustments?</summary>
readonly struct FitProbe
{
    readonly bool wholeWord;
    readonly float fontSize, targetWidth;
    readonly TextProcessSettings settings;

    FitProbe(bool wholeWord, float fontSize, float targetWidth, float target, in TextProcessSettings settings)
    {
        this.wholeWord = wholeWord;
        this.fontSize = fontSize;
        this.targetWidth = targetWidth;
        this.settings = settings;
        Target = target;
    }

    /// <summary>The text fits when it measures no more.</summary>
    public float Target { get; }

    /// <summary>Whether the text is no higher than that.</summary>
    public static FitProbe Height(float fontSize, float targetWidth, float targetHeight, in TextProcessSettings settings) =>
        new(false, fontSize, targetWidth, targetHeight, settings);

    /// <summary>Whether every word fits on a line.</summary>
    public static FitProbe WholeWord(float fontSize, float targetWidth) => new(true, fontSize, targetWidth, -fontSize, default);

    public float Measure(TextProcessor processor, in FitBudgets budgets) => wholeWord
        ? -processor.MeasureWholeWordCap(targetWidth, fontSize, budgets)
        : processor.MeasureFitHeight(fontSize, targetWidth, settings, budgets);
}
