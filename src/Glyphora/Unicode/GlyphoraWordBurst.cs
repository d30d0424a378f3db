using System.Runtime.CompilerServices;
using static Halvane.WordBreakProperty;

namespace Halvane;

/// <summary>Finds the boundaries of words, by the rules of UAX #29.</summary>
public static class GlyphoraWordBurst
{
    /// <summary>Fills one flag for each boundary: flag k stands before code point k. The scratch takes one entry a code point.</summary>
    public static void Resolve(ReadOnlySpan<int> codePoints, UnicodeTables tables, Span<WordBreakProperty> scratch, Span<bool> breaks)
    {
        breaks[0] = breaks[codePoints.Length] = true;
        var types = scratch[..codePoints.Length];
        for (var i = 0; i < types.Length; i++) types[i] = tables.GetWordBreak(codePoints[i]);

        // What stands before the boundary, marks and invisible characters left out.
        var (beforeLast, last) = (Other, Other);
        var hasLast = false;
        var flagLetters = 0;
        for (var k = 1; k < types.Length; k++)
        {
            var left = types[k - 1];
            if (!IsIgnored(left))
            {
                (beforeLast, last, hasLast) = (last, left, true);
                flagLetters = left is Regional_Indicator ? flagLetters + 1 : 0;
            }
            var right = types[k];
            if (left is ALetter && right is ALetter) breaks[k] = false; // WB5, and most of any text
            else if ((left, right) is (ALetter, WSegSpace) or (WSegSpace, ALetter) or (Other, Other)) breaks[k] = true;
            else if (IsNewline(left) || IsNewline(right)) breaks[k] = !(left is CR && right is LF); // WB3, WB3a, WB3b
            else if (left is WSegSpace && right is WSegSpace || IsIgnored(right)) breaks[k] = false; // WB3d, WB4
            else if (left is ZWJ && tables.IsExtendedPictographic(codePoints[k])) breaks[k] = false; // WB3c
            else breaks[k] = !hasLast || ShouldBreak(beforeLast, last, right, types[(k + 1)..], flagLetters);
        }
    }

    static bool ShouldBreak(WordBreakProperty beforeLast, WordBreakProperty last, WordBreakProperty right,
        ReadOnlySpan<WordBreakProperty> rest, int flagLetters)
    {
        // WB6, WB7, WB11, WB12: punctuation inside a word or a number needs its like on both sides.
        if (IsAhLetter(last) && IsMidLetterOrQuote(right)) return !(last is Hebrew_Letter && right is Single_Quote) && !IsAhLetter(FindNextSignificant(rest));
        if (IsMidLetterOrQuote(last) && IsAhLetter(beforeLast) && IsAhLetter(right)) return false;
        if (last is Numeric && IsMidNumberOrQuote(right)) return FindNextSignificant(rest) is not Numeric;
        if (IsMidNumberOrQuote(last) && beforeLast is Numeric && right is Numeric) return false;

        // WB7b, WB7c: a double quotation mark is part of Hebrew abbreviations.
        if (last is Hebrew_Letter && right is Double_Quote) return FindNextSignificant(rest) is not Hebrew_Letter;
        if (last is Double_Quote) return !(beforeLast is Hebrew_Letter && right is Hebrew_Letter);

        return last switch
        {
            Hebrew_Letter or ALetter or Numeric => !(IsAhLetter(right) || right is Numeric or ExtendNumLet), // WB5, WB8 to WB10, WB13a
            Katakana => right is not (Katakana or ExtendNumLet), // WB13, WB13a
            ExtendNumLet => !(IsAhLetter(right) || right is Numeric or Katakana or ExtendNumLet), // WB13a, WB13b
            Regional_Indicator => right is not Regional_Indicator || flagLetters % 2 == 0, // WB15, WB16
            _ => true,
        };
    }

    static WordBreakProperty FindNextSignificant(ReadOnlySpan<WordBreakProperty> types)
    {
        foreach (var type in types)
            if (!IsIgnored(type)) return type;
        return Other;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool IsIgnored(WordBreakProperty type) => type is Extend or ZWJ or Format;
    static bool IsNewline(WordBreakProperty type) => type is CR or LF or Newline;
    static bool IsAhLetter(WordBreakProperty type) => type is Hebrew_Letter or ALetter;
    static bool IsMidLetterOrQuote(WordBreakProperty type) => type is Single_Quote or MidNumLet or MidLetter;
    static bool IsMidNumberOrQuote(WordBreakProperty type) => type is Single_Quote or MidNumLet or MidNum;
}
