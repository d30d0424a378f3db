namespace Halvane;

/// <summary>How a character takes part in finding words. Stored in the property data: the order stays.</summary>
public enum WordBreakProperty : byte
{
    Other, CR, LF, Newline, Extend, ZWJ, Regional_Indicator, Format, Katakana, Hebrew_Letter, ALetter, Single_Quote, Double_Quote,
    MidNumLet, MidLetter, MidNum, Numeric, ExtendNumLet, WSegSpace,
}
