namespace Halvane;

/// <summary>Tests of single characters for parsers that only know ASCII.</summary>
public static class Ascii
{
    public static bool IsWhitespace(char unit) => unit is ' ' or '\t' or '\n' or '\r';

    public static bool TryHexDigit(char unit, out int digit)
    {
        digit = unit switch
        {
            >= '0' and <= '9' => unit - '0',
            >= 'a' and <= 'f' => unit - 'a' + 10,
            >= 'A' and <= 'F' => unit - 'A' + 10,
            _ => 0,
        };
        return char.IsAsciiHexDigit(unit);
    }

    /// <summary>Whether a pattern, written in lower case, stands at an index of the text in either case.</summary>
    public static bool StartsWithIgnoreCase(ReadOnlySpan<char> text, int index, ReadOnlySpan<char> pattern)
    {
        if (index < 0 || pattern.Length > text.Length - index) return false;
        for (var i = 0; i < pattern.Length; i++)
        {
            var unit = text[index + i];
            if (unit != pattern[i] && !(char.IsAsciiLetterUpper(unit) && (unit | 0x20) == pattern[i])) return false;
        }
        return true;
    }
}
