/*
 * Copies the constants out of the font once, as the struct is constructed: each field initializer
 * calls read a single time, and the delegate is not kept. Nothing is checked or converted here.
 * LoadMetrics in GlyphoraMathGlyphProvider does the construction and then refuses unusable
 * percentages and rule thicknesses, while MathLayoutContext carries the metrics and turns design
 * units into pixels. A default instance never runs the initializers and holds zeros throughout.
 */
namespace Halvane;

/// <summary>The constants of a font's MATH table that the layout uses. In design units, but for the percentages.</summary>
readonly struct MathFontMetrics(Func<HB.MathConstant, int> read)
{
    /// <summary>
    /// A percentage of the formula's base size for the first script level: 70 at base size 20 gives
    /// 20 * 70 / 100 = 14.
    /// </summary>
    public readonly int scriptPercentScaleDown = read(HB.MathConstant.ScriptPercentScaleDown);
    /// <summary>
    /// Also relative to the base size, not to the first script level: 50 at base size 20 gives 10,
    /// not 7.
    /// </summary>
    public readonly int scriptScriptPercentScaleDown = read(HB.MathConstant.ScriptScriptPercentScaleDown);
    public readonly int displayOperatorMinHeight = read(HB.MathConstant.DisplayOperatorMinHeight);
    /// <summary>
    /// MathLayoutContext.AxisHeight multiplies this by pixelScale, so 250 units at 0.02 pixels a
    /// unit are 5 pixels.
    /// </summary>
    public readonly int axisHeight = read(HB.MathConstant.AxisHeight);
    public readonly int accentBaseHeight = read(HB.MathConstant.AccentBaseHeight);
    public readonly int flattenedAccentBaseHeight = read(HB.MathConstant.FlattenedAccentBaseHeight);

    /// <summary>
    /// ShiftDown values count downward and ShiftUp values upward, while MathBox.shift grows
    /// downward; an upward distance needs its sign turned to become a shift.
    /// </summary>
    public readonly int subscriptShiftDown = read(HB.MathConstant.SubscriptShiftDown);
    public readonly int subscriptTopMax = read(HB.MathConstant.SubscriptTopMax);
    public readonly int subscriptBaselineDropMin = read(HB.MathConstant.SubscriptBaselineDropMin);
    public readonly int superscriptShiftUp = read(HB.MathConstant.SuperscriptShiftUp);
    public readonly int superscriptShiftUpCramped = read(HB.MathConstant.SuperscriptShiftUpCramped);
    public readonly int superscriptBottomMin = read(HB.MathConstant.SuperscriptBottomMin);
    public readonly int superscriptBaselineDropMax = read(HB.MathConstant.SuperscriptBaselineDropMax);
    public readonly int subSuperscriptGapMin = read(HB.MathConstant.SubSuperscriptGapMin);
    public readonly int superscriptBottomMaxWithSubscript = read(HB.MathConstant.SuperscriptBottomMaxWithSubscript);
    public readonly int spaceAfterScript = read(HB.MathConstant.SpaceAfterScript);

    public readonly int upperLimitGapMin = read(HB.MathConstant.UpperLimitGapMin);
    public readonly int upperLimitBaselineRiseMin = read(HB.MathConstant.UpperLimitBaselineRiseMin);
    public readonly int lowerLimitGapMin = read(HB.MathConstant.LowerLimitGapMin);
    public readonly int lowerLimitBaselineDropMin = read(HB.MathConstant.LowerLimitBaselineDropMin);

    /// <summary>
    /// In OpenType the stack constants serve two parts set one above the other without a rule, as
    /// in a binomial; the fraction constants below are for those with a rule.
    /// </summary>
    public readonly int stackTopShiftUp = read(HB.MathConstant.StackTopShiftUp);
    public readonly int stackTopDisplayStyleShiftUp = read(HB.MathConstant.StackTopDisplayStyleShiftUp);
    public readonly int stackBottomShiftDown = read(HB.MathConstant.StackBottomShiftDown);
    public readonly int stackBottomDisplayStyleShiftDown = read(HB.MathConstant.StackBottomDisplayStyleShiftDown);
    public readonly int stackGapMin = read(HB.MathConstant.StackGapMin);
    public readonly int stackDisplayStyleGapMin = read(HB.MathConstant.StackDisplayStyleGapMin);

    public readonly int fractionNumeratorShiftUp = read(HB.MathConstant.FractionNumeratorShiftUp);
    public readonly int fractionNumeratorDisplayStyleShiftUp = read(HB.MathConstant.FractionNumeratorDisplayStyleShiftUp);
    public readonly int fractionDenominatorShiftDown = read(HB.MathConstant.FractionDenominatorShiftDown);
    public readonly int fractionDenominatorDisplayStyleShiftDown = read(HB.MathConstant.FractionDenominatorDisplayStyleShiftDown);
    public readonly int fractionNumeratorGapMin = read(HB.MathConstant.FractionNumeratorGapMin);
    public readonly int fractionNumDisplayStyleGapMin = read(HB.MathConstant.FractionNumDisplayStyleGapMin);
    /// <summary>
    /// LoadMetrics demands more than zero here and for the overbar, underbar and radical rules.
    /// </summary>
    public readonly int fractionRuleThickness = read(HB.MathConstant.FractionRuleThickness);
    public readonly int fractionDenominatorGapMin = read(HB.MathConstant.FractionDenominatorGapMin);
    public readonly int fractionDenomDisplayStyleGapMin = read(HB.MathConstant.FractionDenomDisplayStyleGapMin);

    public readonly int overbarVerticalGap = read(HB.MathConstant.OverbarVerticalGap);
    public readonly int overbarRuleThickness = read(HB.MathConstant.OverbarRuleThickness);
    public readonly int overbarExtraAscender = read(HB.MathConstant.OverbarExtraAscender);
    public readonly int underbarVerticalGap = read(HB.MathConstant.UnderbarVerticalGap);
    public readonly int underbarRuleThickness = read(HB.MathConstant.UnderbarRuleThickness);
    public readonly int underbarExtraDescender = read(HB.MathConstant.UnderbarExtraDescender);

    public readonly int radicalVerticalGap = read(HB.MathConstant.RadicalVerticalGap);
    public readonly int radicalDisplayStyleVerticalGap = read(HB.MathConstant.RadicalDisplayStyleVerticalGap);
    public readonly int radicalRuleThickness = read(HB.MathConstant.RadicalRuleThickness);
    public readonly int radicalExtraAscender = read(HB.MathConstant.RadicalExtraAscender);
    public readonly int radicalKernBeforeDegree = read(HB.MathConstant.RadicalKernBeforeDegree);
    /// <summary>
    /// Often negative in OpenType fonts, which draws the radical sign back under its degree, so
    /// code using it must not assume a positive distance.
    /// </summary>
    public readonly int radicalKernAfterDegree = read(HB.MathConstant.RadicalKernAfterDegree);
    /// <summary>
    /// A percentage, so it must not go through ToPixels: 60 stands for a proportion of 0.6.
    /// </summary>
    public readonly int radicalDegreeBottomRaisePercent = read(HB.MathConstant.RadicalDegreeBottomRaisePercent);
}
