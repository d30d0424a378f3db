using System.Text;

namespace Halvane;

/// <summary>Reads the Markdown that a field has styles for. What doesn't pair up is text.</summary>
sealed class MarkdownReader
{
    const string Delimiters = "*_~`", WhiteSpace = " \t\n\r";

    readonly string source;
    readonly Dictionary<string, StyleBinding> markers = [];
    readonly StyleBinding? link;
    readonly int longestMarker;
    readonly StringBuilder output = new();
    readonly List<ClipboardSpan> spans = [];

    public MarkdownReader(string source, ClipboardPasteContext context)
    {
        this.source = source;
        foreach (var (binding, schema) in context.StyleSchemas)
        {
            if (schema.Markdown is not { } form) continue;
            if (form.Kind is MarkdownSyntaxKind.Link) link ??= binding;
            foreach (var marker in form.AliasMarkers.Prepend(form.OpenMarker))
                if (marker.Length > 0 && markers.TryAdd(marker, binding)) longestMarker = Math.Max(longestMarker, marker.Length);
        }
    }

    public ClipboardPasteContent? Read()
    {
        Scan(0, source.Length, depth: 0);
        return output.Length == 0 ? null : new(output.ToString(), spans);
    }

    /// <summary>A piece of Markdown: the text inside it, where it ends, and what it applies to the text, the inner style first.</summary>
    readonly record struct Construct(int ContentStart, int ContentEnd, int End, StyleBinding? Inner, StyleBinding Outer, string? Parameter = null);

    /// <summary>A range that is being read, and the ends that were already looked for in vain in the rest of it.</summary>
    sealed class ScanMemo(int end)
    {
        public readonly int End = end;

        /// <summary>From where on there is none.</summary>
        public readonly Dictionary<(char Delimiter, int Length), int> MissingClosers = [];

        public bool LacksParenthesis, LacksAngleBracket;
    }

    void Scan(int place, int end, int depth)
    {
        var memo = new ScanMemo(end);
        while (place < end)
        {
            var c = source[place];
            var found = depth >= SourceMarkup.MaxDepth ? null : c == '[' ? ReadLink(place, memo) : Delimiters.Contains(c) ? ReadEmphasis(place, memo) : null;
            if (found is not { } construct)
            {
                if (c == '\\' && place + 1 < end && IsAsciiPunctuation(source[place + 1])) place++;
                output.Append(source[place++]);
                continue;
            }
            var start = output.Length;
            Scan(construct.ContentStart, construct.ContentEnd, depth + 1);
            if (construct.Inner is { } inner) AddSpan(inner, start, null);
            AddSpan(construct.Outer, start, construct.Parameter);
            place = construct.End;
        }
    }

    static bool IsAsciiPunctuation(char c) => c is > ' ' and <= '~' && !char.IsAsciiLetterOrDigit(c);

    void AddSpan(StyleBinding binding, int start, string? parameter)
    {
        // Between the halves of a pair no style can begin or end.
        if (start < output.Length && !char.IsLowSurrogate(output[start]) && !char.IsHighSurrogate(output[^1]))
            spans.Add(binding.CreateSpan(start, output.Length, parameter));
    }

    Construct? ReadEmphasis(int place, ScanMemo memo)
    {
        var delimiter = source[place];
        var run = RunLength(place, Math.Min(memo.End, place + 2 * longestMarker + 1));
        for (var length = Math.Min(run, longestMarker); length > 0; length--)
        {
            if (!markers.TryGetValue(new(delimiter, length), out var outer)) continue;
            // Three stars are two markers.
            var isCombined = markers.TryGetValue(new(delimiter, run - length), out var inner);
            var (close, closeLength) = FindCloser(delimiter, length, place + (isCombined ? run : length), memo, depth: 0);
            if (close < 0) continue;
            return isCombined && closeLength >= run
                ? new(place + run, close, close + run, inner, outer)
                : new(place + length, close, close + length, null, outer);
        }
        return null;
    }

    int RunLength(int place, int end) => source.AsSpan(place..end).IndexOfAnyExcept(source[place]) is >= 0 and var length ? length : end - place;

    /// <summary>Passes over emphasis of another length that begins and ends on the way, as in "*a **b** c*".</summary>
    (int Place, int Length) FindCloser(char delimiter, int length, int start, ScanMemo memo, int depth)
    {
        var missingFrom = memo.MissingClosers.GetValueOrDefault((delimiter, length), memo.End);
        if (start >= missingFrom || WhiteSpace.Contains(source[start])) return (-1, 0);
        for (var i = start; i < memo.End;)
        {
            var run = source[i] == delimiter ? RunLength(i, memo.End) : 0;
            if (run > 0 && run != length && depth < SourceMarkup.MaxDepth && markers.ContainsKey(new(delimiter, run))
                && FindCloser(delimiter, run, i + run, memo, depth + 1) is (>= 0 and var inner, _)) i = inner + run;
            else if (run >= length && i > start && !WhiteSpace.Contains(source[i - 1])) return (i, run);
            else i += source[i] == '\\' ? 2 : Math.Max(1, run);
        }
        memo.MissingClosers[(delimiter, length)] = start;
        return (-1, 0);
    }

    Construct? ReadLink(int place, ScanMemo memo)
    {
        if (link is not { } binding || memo.LacksParenthesis) return null;
        var textEnd = Find("[]", place + 1, memo.End, passed: null);
        if (!source.AsSpan(textEnd..memo.End).StartsWith("](")) return null;

        var url = new StringBuilder();
        var isAngled = source.AsSpan(textEnd..memo.End).StartsWith("](<");
        if (isAngled && memo.LacksAngleBracket) return null;
        // An address has no brackets in it. Looking on beyond the next one would take long where many begin and none ends.
        var urlEnd = isAngled ? Find("<>", textEnd + 3, memo.End, url) : Find(WhiteSpace + ")", textEnd + 2, memo.End, url);
        // Behind an address in brackets there may be blanks; behind a bare one, a title.
        var rest = source.AsSpan(urlEnd..memo.End);
        if (isAngled && rest.StartsWith("<")) return null;
        var close = rest.IndexOf(')');
        if (isAngled) memo.LacksAngleBracket = rest.IsEmpty;
        else memo.LacksParenthesis = close < 0;
        if (close < 0 || isAngled && rest[1..close].ContainsAnyExcept(' ', '\t')) return null;

        var address = url.ToString();
        return address.Length == 0 || address.AsSpan().ContainsAny('<', '>') ? null : new(place + 1, textEnd, urlEnd + close + 1, null, binding, address);
    }

    /// <summary>The first of some characters that isn't escaped, or the end.</summary>
    int Find(string stops, int place, int end, StringBuilder? passed)
    {
        for (; place < end && !stops.Contains(source[place]); place++)
        {
            if (source[place] == '\\' && place + 1 < end) place++;
            passed?.Append(source[place]);
        }
        return place;
    }
}
