using System.Buffers;

namespace Halvane;

/// <summary>Takes what the rules of a walk found.</summary>
interface IMarkupVisitor
{
    /// <param name="rule">Reports the ranges.</param>
    /// <param name="ranges">Belong to the walk: they are gone when this returns.</param>
    /// <param name="isUnfinished">Their markup was still open at the end of the text.</param>
    void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished);
}

/// <summary>Visits nothing.</summary>
readonly struct NoVisitor : IMarkupVisitor
{
    public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished) { }
}

/// <summary>
/// The rules for one text, and the walk over it: from trigger to trigger, at each the rules by their priority. Rules remember what is
/// open, so that only one walk can run at a time.
/// </summary>
sealed class MarkupRules
{
    readonly PooledList<ParsedRange> found = new(32);
    readonly List<(int Start, int End)> openMarkup = [];
    readonly List<(ParseRule Rule, ParsedRange Range)> unfinished = [];
    ParseRule[] rules = [];
    string? markupTriggers = "";

    /// <summary>Null when every place must be visited.</summary>
    SearchValues<char>? triggers = SearchValues.Create("");
    int walkActive;

    /// <summary>What the text of the present walk has already where more is being typed.</summary>
    StandingMarkup? standing;

    public ReadOnlySpan<ParseRule> Rules => rules;

    /// <summary>The markup that goes on at the end of the last walk, one after the other; null for none.</summary>
    public string? OpenMarkupAtEnd { get; private set; }

    /// <summary>Where in the text that markup stands.</summary>
    public IReadOnlyList<(int Start, int End)> OpenMarkupPlaces => openMarkup;

    /// <summary>Rules of equal priority stay in their order.</summary>
    public void Prepare(IEnumerable<ParseRule> unsorted)
    {
        rules = [.. unsorted.OrderByDescending(rule => rule.Priority)];
        markupTriggers = ParseRule.MarkupTriggerUnion(rules);
        triggers = ParseRule.ScanTriggerUnion(rules) is { } union ? SearchValues.Create(union) : null;
    }

    /// <summary>The text is only a part of one: what has no end in it may have one.</summary>
    public bool IsPart { get; set; }

    /// <summary>Where the present walk ends.</summary>
    public int End { get; private set; }

    /// <summary>The text behind the last markup that the present walk has met.</summary>
    public int LastMatchEnd { get; private set; }

    /// <summary>The text behind the last markup that ends a paragraph, as what parts two cells does.</summary>
    public int LastParagraphStart { get; private set; }

    /// <summary>Where something begins that goes on at the end of the last walk, but has to be read as a whole; null for nothing.</summary>
    public int? UndividedFrom { get; private set; }

    /// <summary>What has to stand before the rest of it where that is read alone.</summary>
    public string Reopening { get; private set; } = "";

    /// <param name="text">The source text.</param>
    /// <param name="visitor">Gets what is found, in the order of the text's closing markup.</param>
    /// <param name="protectedRanges">Parts, in order, in which no rule is asked.</param>
    /// <param name="end">The walk ends here. What follows belongs to it only as far as markup from before goes on.</param>
    /// <param name="standing">What the text has already where more is being typed.</param>
    public void Walk<TVisitor>(
        ReadOnlySpan<char> text, ref TVisitor visitor, IReadOnlyList<(int Start, int End)>? protectedRanges = null, int end = int.MaxValue,
        StandingMarkup? standing = null)
        where TVisitor : struct, IMarkupVisitor
    {
        if (Interlocked.CompareExchange(ref walkActive, 1, 0) != 0)
            throw new InvalidOperationException(
                "AttributeParser cannot run concurrent or reentrant match walks because each instance owns one scratch workspace.");
        try
        {
            (OpenMarkupAtEnd, UndividedFrom, Reopening, LastMatchEnd, LastParagraphStart, this.standing) = (null, null, "", 0, 0, standing);
            var continuation = "";
            openMarkup.Clear();
            unfinished.Clear();
            foreach (var rule in rules)
            {
                rule.Reset();
                (rule.Standing, rule.Walk) = (standing, this);
            }
            if (text.IsEmpty) return;

            var next = 0;
            End = end = Math.Min(end, text.Length);
            for (var position = NextTrigger(text, 0); position < end; position = NextTrigger(text, position))
            {
                while (next < protectedRanges?.Count && protectedRanges[next].End <= position) next++;
                // Nothing that is found goes on into such a part, as an address beside code.
                var limit = next < protectedRanges?.Count ? protectedRanges[next].Start : text.Length;
                position = limit <= position ? protectedRanges![next].End : Match(text[..limit], position, end, ref visitor);
            }
            foreach (var rule in rules)
            {
                if (rule.UndividedFrom is { } start) (UndividedFrom, Reopening) = (Math.Min(start, UndividedFrom ?? start), Reopening + rule.Reopen(text));
                continuation += rule.Continuation;
                found.Clear();
                rule.Finalize(text, found);
                NoteOpenMarkup(end);
                foreach (ref readonly var range in found.buffer.Span) unfinished.Add((rule, range));
            }
            if (unfinished.Count > 0) VisitUnfinished(ref visitor);
            OpenMarkupAtEnd = TakeOpenMarkup(text, continuation);
        }
        finally
        {
            Volatile.Write(ref walkActive, 0);
        }
    }

    /// <summary>As if all of it were closed here: what was opened last goes first, whichever rule it belongs to.</summary>
    void VisitUnfinished<TVisitor>(ref TVisitor visitor) where TVisitor : struct, IMarkupVisitor
    {
        foreach (var (rule, range) in unfinished.OrderByDescending(static open => open.Range.HasMarkup ? open.Range.openStart : int.MaxValue))
        {
            found.Clear();
            found.Add(range);
            visitor.Visit(rule, found, isUnfinished: true);
        }
    }

    int NextTrigger(ReadOnlySpan<char> text, int position) =>
        triggers is null || position >= text.Length ? position
        : text[position..].IndexOfAny(triggers) is >= 0 and var distance ? position + distance
        : text.Length;

    int Match<TVisitor>(ReadOnlySpan<char> text, int position, int end, ref TVisitor visitor) where TVisitor : struct, IMarkupVisitor
    {
        foreach (var rule in rules)
        {
            found.Clear();
            var next = rule.TryMatch(text, position, found);
            if (next > position && found.Count == 1) next = Confirm(rule, text, position, next);
            if (next <= position) continue;
            foreach (ref var range in found.buffer.Span)
                if (EndsWithLine(range, rule, text)) range.closeStart = range.closeEnd = -1;
            if (found.Count == 1 && standing is not null && (found[0].sourceRule ?? rule) is var source
                && (IsInOpenTag(text, found[0].openStart) || IsInOpenTag(text, found[0].closeStart)
                || standing.StaysText(found[0], source, isInTable: Array.Exists(rules, static other => other.JoinsLines))))
                return found[0].openStart < position ? next : source is MathParseRule ? position + 1 : found[0].openEnd;
            NoteOpenMarkup(end);
            foreach (ref readonly var range in found.buffer.Span)
                if (range.insertString == "\u2029") LastParagraphStart = next;
            visitor.Visit(rule, found, isUnfinished: false);
            return LastMatchEnd = next;
        }
        return position + 1;
    }

    /// <summary>Markup at the start of a line, as that of a heading, isn't open where the line ends: nothing closes it.</summary>
    static bool EndsWithLine(in ParsedRange range, ParseRule rule, ReadOnlySpan<char> text)
    {
        var (start, end) = (range.openStart, range.closeStart);
        return range.IsRemovableMarkup && end == range.closeEnd && start <= end && end <= text.Length && (range.sourceRule ?? rule) is not NoparseTagRule
            && (start == 0 || text[start - 1] == '\n') && (end == text.Length || text[end] == '\n') && !text[start..end].Contains('\n');
    }

    /// <summary>Somebody is typing a tag with an address, as in «&lt;link=a*b*c», where the markers belong to that.</summary>
    bool IsInOpenTag(ReadOnlySpan<char> text, int place)
    {
        if (place < 1 || place >= text.Length || text[place] == '<') return false;
        var start = text[..place].LastIndexOfAny("<> \n");
        if (start < 0 || text[start] != '<' || text[start..place].IndexOf('=') is not (> 0 and var name) || !standing!.IsText(start)) return false;
        var tag = string.Concat(text.Slice(start, name), ">");
        return Array.Exists(rules, rule => rule.IsTagAt(tag, 0));
    }

    /// <summary>What has no closing markup of its own depends on that around it. Returns where the walk goes on, or the position for no match.</summary>
    int Confirm(ParseRule rule, ReadOnlySpan<char> text, int position, int next)
    {
        var source = found[0].sourceRule ?? rule;
        if (source is MarkdownListParseRule) return Array.Exists(rules, static other => other.JoinsLines) ? position : next;
        if (source is BackslashEscapeRule && text[position + 1] == '\\') return Array.Exists(rules, static other => other.BreaksAtBackslashes) ? position : next;
        if (source is BackslashEscapeRule escape)
        {
            foreach (var other in rules)
                if (other.BeginsAtBackslash(text, position)) return position;
            if (escape.OnlyBeforeMarkup && standing?.IsReplaced(position) != true && !StandsBeforeMarkup(text, position)) return position;
        }
        if (found[0].HasMarkup) return next;

        // Addresses and names may hold the characters of markers, but don't take those that end emphasis around them, or the cell that they stand in.
        var end = standing?.EndBeforeFormula(position, next) ?? next;
        for (var last = 0; last != end;)
        {
            last = end;
            foreach (var other in rules) end = other.EndBeforeMarker(text, position, end);
        }
        if (end == next || end <= position) return next;
        found.Clear();
        return rule.TryMatch(text[..end], position, found);
    }

    /// <summary>Whether the character behind a backslash can be markup here, so that it may need an escape.</summary>
    public bool StandsBeforeMarkup(ReadOnlySpan<char> text, int backslash)
    {
        if (markupTriggers?.Contains(text[backslash + 1]) != false) return true;
        foreach (var rule in rules)
            if (rule.IsKeptOffAt(text, backslash)) return true;
        return false;
    }

    /// <summary>Offers the text without its markup to every rule.</summary>
    public void PostParse<TVisitor>(ReadOnlySpan<char> cleanText, ref TVisitor visitor) where TVisitor : struct, IMarkupVisitor
    {
        foreach (var rule in rules)
        {
            found.Clear();
            rule.PostParse(cleanText, found);
            visitor.Visit(rule, found, isUnfinished: false);
        }
    }

    void NoteOpenMarkup(int end)
    {
        foreach (ref readonly var range in found.buffer.Span)
            if (range.IsRemovableMarkup && range.openStart < range.openEnd && range.closeStart >= end) openMarkup.Add((range.openStart, range.openEnd));
    }

    string? TakeOpenMarkup(ReadOnlySpan<char> text, string continuation)
    {
        if (openMarkup.Count == 0) return continuation == "" ? null : continuation;
        openMarkup.Sort();
        var markup = new System.Text.StringBuilder();
        foreach (var (start, end) in openMarkup) markup.Append(text[start..end]);
        return markup.Append(continuation).ToString();
    }

    public void Return() => found.Return();
}
