/*
 * Splits a text at its first two dots and parses each side on its own, an empty side standing for
 * that end of the whole.
 */
using System.Globalization;

namespace Halvane;

/// <summary>Reads ranges written as <c>start..end</c>, with <c>^</c> for counting from the end: <c>..</c>, <c>2..^1</c>.</summary>
public static class RangeEx
{
    public static bool TryParse(string? text, out Range range)
    {
        range = default;
        var dots = text?.IndexOf("..", StringComparison.Ordinal) ?? -1;
        if (dots < 0) return false;
        if (!TryParseIndex(text.AsSpan(0, dots), Index.Start, out var start) || !TryParseIndex(text.AsSpan(dots + 2), Index.End, out var end)) return false;
        range = start..end;
        return true;
    }

    public static bool IsAll(Range range) => range.Equals(Range.All);

    /// <summary>
    /// A text that doesn't parse gives false; "0.." counts as all just as ".." does.
    /// </summary>
    public static bool IsAll(string? expression) => TryParse(expression, out var range) && IsAll(range);

    static bool TryParseIndex(ReadOnlySpan<char> text, Index missing, out Index index)
    {
        index = missing;
        if (text.IsEmpty) return true;
        var fromEnd = text[0] == '^';
        if (!int.TryParse(fromEnd ? text[1..] : text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)) return false;
        // Counting from the end begins at 1, so "^0" is refused, while a plain "0" passes.
        if (value < (fromEnd ? 1 : 0)) return false;
        index = new Index(value, fromEnd);
        return true;
    }
}
