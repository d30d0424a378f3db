using System.Text;

namespace Halvane;

/// <summary>Reads the Markdown that a field has styles for. What doesn't pair up is text.</summary>
sealed class MarkdownReader
{
    const string Delimiters = "*_~`", WhiteSpace = " \t\n\r";

    readonly string source;
    readonly Dictionary<string, StyleBinding> markers = [];
    readonly StyleBinding? link, listItem;
    readonly int longestMarker;
    readonly Dictionary<int, Mark> marks = [];
    readonly StringBuilder output = new();
    readonly List<ClipboardSpan> spans = [];
    readonly PooledList<ParsedRange> matched = new(1);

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
        listItem = context.ListItem;
    }

    /// <summary>Characters that aren't text: they begin a style, or end one.</summary>
    readonly record struct Mark(int Length, StyleBinding? Ended = null, string? Parameter = null);

    /// <summary>Equal delimiters in a row, as far as they aren't used up.</summary>
    readonly record struct Run(int Start, int End, bool CanOpen, bool CanClose)
    {
        public int Length => End - Start;
    }

    /// <summary>An item of a list: where its line begins, its words do and it ends, and where it starts in what is read.</summary>
    readonly record struct Item(int Place, int Words, int End, int Start, string Parameter);

    readonly record struct Link(int TextEnd, int End, string Address);

    /// <summary>A range that is being read, and what was already looked for in vain in the rest of it.</summary>
    sealed class ScanMemo(int end)
    {
        public readonly int End = end;
        public bool LacksParenthesis, LacksAngleBracket;
    }

    public ClipboardPasteContent? Read()
    {
        FindMarks(0, source.Length);
        var starts = new Stack<int>();
        var items = new Stack<Item>();
        for (var place = 0;;)
        {
            for (; items.TryPeek(out var item) && item.End <= place; items.Pop()) AddSpan(listItem!.Value, item.Start, item.Parameter);
            if (place >= source.Length) return output.Length == 0 ? null : new(output.ToString(), spans);
            if (ReadItem(place, items) is { } found)
            {
                items.Push(found);
                place = found.Words;
                continue;
            }
            if (marks.TryGetValue(place, out var mark))
            {
                place += mark.Length;
                if (mark.Ended is not { } ended) starts.Push(output.Length);
                else if (starts.Pop() is var start && starts.Count < SourceMarkup.MaxDepth) AddSpan(ended, start, mark.Parameter);
                continue;
            }
            if (source[place] == '\\' && place + 1 < source.Length && IsAsciiPunctuation(source[place + 1])) place++;
            output.Append(source[place++]);
        }
    }

    Item? ReadItem(int place, Stack<Item> around)
    {
        if (place > 0 && source[place - 1] != '\n' || listItem is not { } style) return null;
        matched.Clear();
        var rule = CompositeParseRule.FindLeaf<MarkdownListParseRule>(style.Rule)!;
        if (rule.TryMatch(source, place, matched) <= place) return null;
        var (found, level) = (matched[0], MarkdownListParseRule.LevelOf(matched[0].parameter));
        // Right below the words of another, it is one level deeper, however long that one's marker is.
        if (rule.SpacesPerLevel > 0 && around.TryPeek(out var outer))
            level = MarkdownListParseRule.LevelOf(outer.Parameter) + 1
                + Math.Max(0, source.AsSpan(place).IndexOfAnyExcept(WhiteSpace) - (outer.Words - outer.Place)) / rule.SpacesPerLevel;
        return new(place, found.openEnd, found.end, output.Length, MarkdownListParseRule.ParameterOf(level, MarkdownListParseRule.NumberOf(found.parameter)));
    }

    static bool IsAsciiPunctuation(char c) => c is > ' ' and <= '~' && !char.IsAsciiLetterOrDigit(c);

    void AddSpan(StyleBinding binding, int start, string? parameter)
    {
        // Between the halves of a pair no style can begin or end.
        if (start < output.Length && !char.IsLowSurrogate(output[start]) && !char.IsHighSurrogate(output[^1]))
            spans.Add(binding.CreateSpan(start, output.Length, parameter));
    }

    void FindMarks(int start, int end)
    {
        var (openers, memo) = (new List<Run>(), new ScanMemo(end));
        for (var place = start; place < end;)
        {
            var c = source[place];
            if (c == '[' && ReadLink(place, memo) is { } found)
            {
                marks[place] = new(1);
                marks[found.TextEnd] = new(found.End - found.TextEnd, link, found.Address);
                FindMarks(place + 1, found.TextEnd);
                place = found.End;
            }
            else if (Delimiters.Contains(c))
            {
                var length = source.AsSpan(place..end).IndexOfAnyExcept(c);
                var after = length < 0 ? end : place + length;
                var run = new Run(place, after, after < end && !WhiteSpace.Contains(source[after]), place > start && !WhiteSpace.Contains(source[place - 1]));
                if (run.CanClose) run = Close(openers, run);
                if (run is { CanOpen: true, Length: > 0 }) openers.Add(run);
                place = after;
            }
            else place += c == '\\' ? 2 : 1;
        }
    }

    /// <summary>Ends what the nearest fitting delimiters begin, and returns what is left of the run.</summary>
    Run Close(List<Run> openers, Run run)
    {
        var last = Math.Max(0, openers.Count - SourceMarkup.MaxDepth);
        for (var i = openers.Count - 1; i >= last && run.Length > 0; i--)
        {
            var opener = openers[i];
            if (source[opener.Start] != source[run.Start]) continue;
            // Two stars within a word don't end what one has begun, as in "*a**b**c*", and the other way round.
            if ((run.CanOpen || opener.CanClose) && opener.Length + run.Length == 3) continue;
            // Three stars are two markers, of which the longer one is the outer.
            var both = Math.Min(opener.Length, run.Length);
            var length = Math.Min(both, longestMarker);
            if (both > length && markers.ContainsKey(new(source[run.Start], both - length))) length = both - length;
            while (length > 0 && !markers.ContainsKey(new(source[run.Start], length))) length--;
            if (length == 0) continue;

            marks[opener.End - length] = new(length);
            marks[run.Start] = new(length, markers[new(source[run.Start], length)]);
            run = run with { Start = run.Start + length };
            openers.RemoveRange(i, openers.Count - i);
            if (opener.Length > length) openers.Insert(i++, opener with { End = opener.End - length });
        }
        return run;
    }

    Link? ReadLink(int place, ScanMemo memo)
    {
        if (link is null || memo.LacksParenthesis) return null;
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
        return address.Length == 0 || address.AsSpan().ContainsAny('<', '>') ? null : new(textEnd, urlEnd + close + 1, address);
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
