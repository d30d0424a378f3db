/*
 * Cuts a span into trimmed tokens at its commas, one for each Next call, and reads a token as a
 * number whatever the culture.
 */
using System.Globalization;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Reads comma-separated parameters one after the other.</summary>
[Unfinished("quotes, escapes, defaults and typed values")]
ref struct ParameterReader(ReadOnlySpan<char> text)
{
    ReadOnlySpan<char> remaining = text;
    bool ended = text.IsEmpty;

    public bool Next(out ReadOnlySpan<char> token)
    {
        token = default;
        if (ended) return false;
        var comma = remaining.IndexOf(',');
        token = (comma < 0 ? remaining : remaining[..comma]).Trim();
        // After "a," an empty token still follows, since only a missing comma ends the list; an
        // empty text has none.
        ended = comma < 0;
        if (!ended) remaining = remaining[(comma + 1)..];
        return true;
    }

    public static bool ParseInt(ReadOnlySpan<char> text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
}
