/*
 * Writes the number of a list item into a builder, as letters, Roman digits or decimal ones.
 */
using System.Text;

namespace Halvane;

static class OrderedMarkerStyleExtensions
{
    const int LargestRoman = 3999, Letters = 26;

    /// <summary>
    /// Must run from large to small, with pairs such as CM among them: 1994 takes M, CM, XC and IV
    /// in one pass.
    /// </summary>
    static readonly (int Value, string Digits)[] romanDigits =
        [(1000, "M"), (900, "CM"), (500, "D"), (400, "CD"), (100, "C"), (90, "XC"), (50, "L"), (40, "XL"), (10, "X"), (9, "IX"), (5, "V"), (4, "IV"), (1, "I")];

    /// <summary>Letters begin again after the last; what Roman digits can't say is said in decimal ones.</summary>
    public static void Append(this OrderedMarkerStyle style, StringBuilder text, int number)
    {
        // 26 gives z and 27 gives a again, since 26 % 26 is 0; numbers below 1 give a question
        // mark.
        if (style is OrderedMarkerStyle.LowerAlpha or OrderedMarkerStyle.UpperAlpha)
            text.Append(number < 1 ? '?' : (char)((style == OrderedMarkerStyle.LowerAlpha ? 'a' : 'A') + (number - 1) % Letters));
        else if (style is not (OrderedMarkerStyle.LowerRoman or OrderedMarkerStyle.UpperRoman) || number is < 1 or > LargestRoman) text.Append(number);
        else
            foreach (var (value, digits) in romanDigits)
                for (; number >= value; number -= value)
                    foreach (var digit in digits) text.Append(style == OrderedMarkerStyle.LowerRoman ? char.ToLowerInvariant(digit) : digit);
    }
}
