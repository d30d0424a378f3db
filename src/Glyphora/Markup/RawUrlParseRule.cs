/*
 * Finds addresses by their scheme and takes in the characters behind it for as long as they can
 * belong to an address. TryMatch, which looks at one place, and IsBareUrl, which wants the whole
 * text, both rely on MatchUrl, and that on FindUrlEnd for the end. IsKeptOffAt tells whether a
 * backslash keeps a scheme from being whole.
 */
namespace Halvane;

/// <summary>Addresses in plain text. They stay as they are written; the address is the first parameter.</summary>
public sealed partial class RawUrlParseRule : ParseRule
{
    const string WithoutScheme = "www.";

    static readonly string[] schemes = ["https://", "http://", "ftps://", "file://", "ftp://", "mailto:", "tel:", WithoutScheme];

    /// <summary>Follows the address.</summary>
    [StateProperty(nameof(NotifyChanged))] string? defaultParameter;

    public override int Priority => -100;
    public override string MarkupTriggers => "";
    public override string TypingTriggers => "";
    public override string ScanTriggers => "hftmwHFTMW";

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (index > 0 && IsWordChar(text[index - 1])) return index;
        var end = MatchUrl(text, index, out var url);
        if (end <= index) return index;
        var range = new ParsedRange(index, end, url);
        // An address may hold separators, so it counts as one value.
        range.SetOpaquePrimary(defaultParameter);
        results.Add(range);
        return end;
    }

    internal override bool IsKeptOffAt(ReadOnlySpan<char> text, int backslash)
    {
        // In «www\.a» the text before the backslash ends with «www», and the '.' behind it would
        // complete the scheme. A character has to follow the backslash.
        foreach (var scheme in schemes)
            if (scheme.IndexOfAny([':', '.']) is var sign && text[backslash + 1] == scheme[sign]
                && text[..backslash].EndsWith(scheme.AsSpan(0, sign), StringComparison.OrdinalIgnoreCase)) return true;
        return false;
    }

    /// <summary>The text is one address and nothing else.</summary>
    public static bool IsBareUrl(ReadOnlySpan<char> text, out string? url)
    {
        text = text.Trim();
        url = null;
        if (text.Length > 3 && MatchUrl(text, 0, out url) == text.Length) return true;
        // MatchUrl has set it, too, where an address ends before the text does.
        url = null;
        return false;
    }

    /// <summary>Returns the end of the address that starts at the index, or the index itself.</summary>
    public static int MatchUrl(ReadOnlySpan<char> text, int index, out string? url)
    {
        url = null;
        foreach (var scheme in schemes)
        {
            if (!text[index..].StartsWith(scheme, StringComparison.OrdinalIgnoreCase)) continue;
            var start = index + scheme.Length;
            var end = FindUrlEnd(text, start);
            if (end == start) return index;
            url = (scheme == WithoutScheme ? schemes[0] : "") + text[index..end].ToString();
            return end;
        }
        return index;
    }

    static int FindUrlEnd(ReadOnlySpan<char> text, int position)
    {
        var depth = 0;
        for (; position < text.Length && IsValidUrlChar(text[position]); position++)
            switch (text[position])
            {
                case '(':
                    depth++;
                    break;
                case ')' when depth-- == 0:
                    return position;
                // Punctuation at the end belongs to the sentence, which markup may end as well.
                case '!' or ',' or '.' or ':' or ';' or '?':
                    var next = text[position..].IndexOfAnyExcept("!,.:;?") is >= 0 and var length ? position + length : text.Length;
                    if (next == text.Length || !IsValidUrlChar(text[next]) || text[next] == ')' && depth == 0) return position;
                    position = next - 1;
                    break;
            }
        return position;
    }

    /// <summary>
    /// Surrogates are not among them, so an address ends before a character that needs a pair.
    /// </summary>
    static bool IsValidUrlChar(char c) => c switch
    {
        '"' or '\'' or '<' or '>' or '[' or '\\' or ']' or '^' or '`' => false,
        > ' ' and <= 'z' or '~' => true,
        '\u2028' or '\u2029' => false,
        >= '\u00A0' and <= '\uD7FF' or >= '\uF900' and <= '\uFDCF' or >= '\uFDF0' and <= '\uFFEF' => true,
        _ => false,
    };

    static bool IsWordChar(char c) => char.IsAsciiLetterOrDigit(c) || c == '_';
}
