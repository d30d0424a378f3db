/*
 * Mirrors HarfBuzz's C structs so that native code can read and fill them through pointers,
 * without marshalling. C# lays out structs in declaration order, so reordering, resizing or
 * dropping a field would shift the ones after it and corrupt what is read. The enums cross over as
 * plain ints, which makes the order of their names part of the contract too.
 */
namespace Halvane;

// HarfBuzz's own records, in its own layout.
static partial class HB
{
    /// <summary>
    /// The default range covers the whole run. The defaults apply only through this constructor: an
    /// element of a new array is all zeros, so its end is 0 and it covers nothing.
    /// </summary>
    public struct hb_feature_t(uint tag, uint value, uint start = hb_feature_t.GLOBAL_START, uint end = hb_feature_t.GLOBAL_END)
    {
        public const uint GLOBAL_START = 0;
        public const uint GLOBAL_END = uint.MaxValue;

        /// <summary>
        /// start and end are cluster values, with end excluded. A value of 0 turns a feature off.
        /// </summary>
        public uint tag = tag, value = value, start = start, end = end;
    }

    public struct hb_glyph_info_t
    {
        /// <summary>After shaping: the glyph.</summary>
        public uint codepoint;
        /// <summary>
        /// The low bits carry the glyph flags after shaping; HB.GLYPH_FLAG_DEFINED masks them out.
        /// </summary>
        public uint mask;
        /// <summary>Index of the code point in the whole context.</summary>
        public uint cluster;
        /// <summary>
        /// HarfBuzz's private space, declared only to keep the size at 20 bytes.
        /// </summary>
        public uint var1, var2;
    }

    public struct hb_glyph_position_t
    {
        /// <summary>
        /// Advances move the pen on, while offsets shift just this glyph.
        /// </summary>
        public int x_advance, y_advance, x_offset, y_offset;
        public uint var;
    }

    public struct hb_glyph_extents_t
    {
        /// <summary>
        /// y runs upwards from the baseline, so height is normally negative: yBearing 700 with
        /// height -710 puts the bottom at -10.
        /// </summary>
        public int xBearing, yBearing, width, height;
    }

    public struct hb_ot_math_glyph_variant_t
    {
        public uint glyph;
        public int advance;
    }

    public struct hb_ot_math_glyph_part_t
    {
        public uint glyph;
        /// <summary>
        /// The connector lengths limit how far a part may overlap its neighbours at either end.
        /// </summary>
        public int startConnectorLength, endConnectorLength, fullAdvance;
        public uint flags;
    }

    public struct hb_ot_var_axis_info_t
    {
        public uint axisIndex, tag, nameId, flags;
        public float minValue, defaultValue, maxValue;
        public uint reserved;
    }

    public struct hb_variation_t(uint tag, float value)
    {
        public uint tag = tag;
        public float value = value;
    }

    /// <summary>The corner of a glyph whose kerning is asked for.</summary>
    public enum MathKern { TopRight, TopLeft, BottomRight, BottomLeft }

    /// <summary>The constants of a font's MATH table, in its order.</summary>
    public enum MathConstant
    {
        /// <summary>
        /// Starts at 0, and MathGetConstant sends the number as it is: AxisHeight is 5. A name
        /// inserted in between would make later ones fetch the wrong constant.
        /// </summary>
        ScriptPercentScaleDown,
        ScriptScriptPercentScaleDown,
        DelimitedSubFormulaMinHeight,
        DisplayOperatorMinHeight,
        MathLeading,
        AxisHeight,
        AccentBaseHeight,
        FlattenedAccentBaseHeight,
        SubscriptShiftDown,
        SubscriptTopMax,
        SubscriptBaselineDropMin,
        SuperscriptShiftUp,
        SuperscriptShiftUpCramped,
        SuperscriptBottomMin,
        SuperscriptBaselineDropMax,
        SubSuperscriptGapMin,
        SuperscriptBottomMaxWithSubscript,
        SpaceAfterScript,
        UpperLimitGapMin,
        UpperLimitBaselineRiseMin,
        LowerLimitGapMin,
        LowerLimitBaselineDropMin,
        StackTopShiftUp,
        StackTopDisplayStyleShiftUp,
        StackBottomShiftDown,
        StackBottomDisplayStyleShiftDown,
        StackGapMin,
        StackDisplayStyleGapMin,
        StretchStackTopShiftUp,
        StretchStackBottomShiftDown,
        StretchStackGapAboveMin,
        StretchStackGapBelowMin,
        FractionNumeratorShiftUp,
        FractionNumeratorDisplayStyleShiftUp,
        FractionDenominatorShiftDown,
        FractionDenominatorDisplayStyleShiftDown,
        FractionNumeratorGapMin,
        FractionNumDisplayStyleGapMin,
        FractionRuleThickness,
        FractionDenominatorGapMin,
        FractionDenomDisplayStyleGapMin,
        SkewedFractionHorizontalGap,
        SkewedFractionVerticalGap,
        OverbarVerticalGap,
        OverbarRuleThickness,
        OverbarExtraAscender,
        UnderbarVerticalGap,
        UnderbarRuleThickness,
        UnderbarExtraDescender,
        RadicalVerticalGap,
        RadicalDisplayStyleVerticalGap,
        RadicalRuleThickness,
        RadicalExtraAscender,
        RadicalKernBeforeDegree,
        RadicalKernAfterDegree,
        /// <summary>
        /// A percentage, as are the first two; the others are lengths.
        /// </summary>
        RadicalDegreeBottomRaisePercent,
    }
}
