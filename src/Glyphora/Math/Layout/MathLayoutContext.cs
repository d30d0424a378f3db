namespace Halvane;

/// <summary>The odd ones are cramped: their superscripts stand lower.</summary>
enum MathStyle : byte { Display, DisplayCramped, Text, TextCramped, Script, ScriptCramped, ScriptScript, ScriptScriptCramped }

/// <summary>The style and the size in which a part of a formula is set.</summary>
struct MathLayoutContext
{
    const MathStyle Cramped = (MathStyle)1;

    public MathStyle style;
    public float fontSize;
    public int fontId, unitsPerEm;

    /// <summary>Pixels for a design unit at font size 1, and at <see cref="fontSize"/>.</summary>
    public float unitScale, pixelScale;
    public MathFontMetrics metrics;

    public readonly float EmSize => pixelScale * unitsPerEm;
    public readonly float AxisHeight => ToPixels(metrics.axisHeight);
    public readonly bool IsDisplay => style < MathStyle.Text;
    public readonly bool IsScript => style >= MathStyle.Script;
    public readonly bool IsCramped => (style & Cramped) != 0;
    public readonly int SizeLevel => Math.Max(0, (int)style / 2 - 1);

    public readonly MathStyle SuperscriptStyle => ScriptSize | style & Cramped;
    public readonly MathStyle SubscriptStyle => ScriptSize | Cramped;
    public readonly MathStyle NumeratorStyle => FractionSize | style & Cramped;
    public readonly MathStyle DenominatorStyle => FractionSize | Cramped;
    public readonly MathStyle CrampedStyle => style | Cramped;

    readonly MathStyle ScriptSize => IsScript ? MathStyle.ScriptScript : MathStyle.Script;
    readonly MathStyle FractionSize => IsDisplay ? MathStyle.Text : ScriptSize;

    public readonly float ToPixels(int designUnits) => pixelScale * designUnits;

    public void UpdatePixelScale() => pixelScale = fontSize * unitScale;

    /// <summary>The size of a style follows from that of the formula, not from that of what is around it.</summary>
    public void ApplyScaledFontSize(float baseFontSize)
    {
        fontSize = SizeLevel switch
        {
            0 => baseFontSize,
            1 => baseFontSize * metrics.scriptPercentScaleDown / 100,
            _ => baseFontSize * metrics.scriptScriptPercentScaleDown / 100,
        };
        UpdatePixelScale();
    }
}
