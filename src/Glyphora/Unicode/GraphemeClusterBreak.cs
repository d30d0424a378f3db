namespace Halvane;

/// <summary>How a character joins into user-perceived characters. Stored in the property data: the order stays.</summary>
public enum GraphemeClusterBreak : byte
{
    Other, CR, LF, Control, Extend, ZWJ, Regional_Indicator, Prepend, SpacingMark, L, V, T, LV, LVT,
}
