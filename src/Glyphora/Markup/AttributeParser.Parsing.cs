using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Halvane;

partial class AttributeParser
{
    readonly CleanText clean = new();
    readonly List<MarkupEdit> edits = [];

    /// <summary>In the order in which the rules reported them: an inner pair goes before the one around it.</summary>
    readonly List<AttributeSpan> spans = [];
    readonly List<AttributeSpan> spanClipScratch = [];
    readonly List<(int Start, int End)> visibleMarkup = [];

    public ReadOnlySpan<char> CleanTextSpan => clean.Span;

    /// <summary>In UTF-16 units of the clean text.</summary>
    internal ReadOnlySpan<AttributeSpan> Spans => CollectionsMarshal.AsSpan(spans);

    /// <summary>A list item has something to show even where nothing is written in it.</summary>
    internal bool HasListItem => spans.Exists(static span => CompositeModifier.FindLeaf(span.modifier, typeof(ListModifier)) is not null);

    /// <summary>The text isn't only measured.</summary>
    bool isShown;

    /// <summary>Counts the texts that were parsed.</summary>
    public int ParseGeneration { get; private set; }

    /// <summary>The markup that the last walk left open; null for none. A text that goes on elsewhere begins with it there.</summary>
    public string? OpenMarkupAtEnd => rules.OpenMarkupAtEnd;

    /// <inheritdoc cref="MarkupRules.OpenMarkupPlaces"/>
    public IReadOnlyList<(int Start, int End)> OpenMarkupPlaces => rules.OpenMarkupPlaces;

    /// <inheritdoc cref="MarkupRules.UndividedFrom"/>
    internal int? UndividedFrom => rules.UndividedFrom;

    /// <inheritdoc cref="MarkupRules.Reopening"/>
    internal string Reopening => rules.Reopening;

    public bool HasIndexRemap => clean.HasIndexRemap;
    public int CleanCharToSourceChar(int cleanChar) => clean.CleanCharToSourceChar(cleanChar);
    public int SourceCharToCleanChar(int sourceChar) => clean.SourceCharToCleanChar(sourceChar);
    public int CleanCodepointToCleanChar(int cleanCodepoint) => clean.CleanCodepointToCleanChar(cleanCodepoint);
    public int CleanCharToCleanCodepoint(int cleanChar) => clean.CleanCharToCleanCodepoint(cleanChar);

    /// <param name="text">The source text.</param>
    /// <param name="projection">How markup is shown.</param>
    /// <param name="preludeLength">So many units at the start take effect but aren't shown: markup that was opened before this text.</param>
    /// <param name="isShown">Otherwise the text is only measured, and the ranges of the one that is shown stay as they are.</param>
    public void Parse(ReadOnlySpan<char> text, in ParseProjection projection, int preludeLength = 0, bool isShown = true)
    {
        BeginParse(isShown);
        removesMarkup = !projection.PlainText;
        var visitor = new ParsingVisitor(this, projection);
        Prepared.rules.IsPart = isShown && owner.IsWindowed;
        rules.Walk(text, ref visitor);
        if (preludeLength > 0) edits.Add(new(0, preludeLength, null));
        clean.Set(text, edits);
        var window = isShown && owner.Window is { WholeText: not null } part ? part : null;
        foreach (ref var span in CollectionsMarshal.AsSpan(spans))
        {
            span.place = window is null ? null : new(window.BehindMarkup(span.start), 0);
            span.end = Math.Clamp(clean.SourceCharToCleanChar(span.end), 0, clean.Length);
            span.start = Math.Clamp(clean.SourceCharToCleanChar(span.start), 0, span.end);
        }

        var plainVisitor = new CleanTextVisitor(this);
        if (!text.IsEmpty) rules.PostParse(clean.Span, ref plainVisitor);
        FinalizeRangeSources();
        ProtectChromeSpans(projection.Chrome);
        DisableDroppedModifiers();
    }

    /// <summary>Takes a text that has no markup and comes with its spans. Outside the protected parts, rules may still find ranges in it.</summary>
    internal void ParseAttributed(ReadOnlySpan<char> text, IReadOnlyList<AttributeSpan> persistent, IReadOnlyList<(int Start, int End)>? protectedRanges)
    {
        BeginParse(isShown: true);
        removesMarkup = false;
        clean.Set(text);
        foreach (var span in persistent)
            if (span.modifier is not null && (span.start < span.end || span.payload is TableCellSpec || span.source is MarkdownListParseRule)) spans.Add(span);

        var visitor = new DerivedVisitor(this, protectedRanges);
        Prepared.derivedRules.Walk(text, ref visitor, protectedRanges);
        derivedRules.PostParse(text, ref visitor);
        FinalizeRangeSources();
        DisableDroppedModifiers();
    }

    void BeginParse(bool isShown)
    {
        this.isShown = isShown;
        CarryAppliedModifiers();
        spans.Clear();
        edits.Clear();
        clean.Clear();
        ParseGeneration++;
    }

    /// <summary>Fills the list with the markup of a text, in the order of its ends.</summary>
    public void CollectMarkupMatches(ReadOnlySpan<char> text, List<MarkupMatch> into, bool includeSelfClosing) =>
        CollectMarkupMatches(text, into, includeSelfClosing, standing: null);

    /// <param name="text">The source text.</param>
    /// <param name="into">Filled with what is found.</param>
    /// <param name="includeSelfClosing">Also what a text takes the place of.</param>
    /// <param name="standing">What the text has already where more is being typed.</param>
    /// <param name="includeBare">Also what a style finds in the text itself, as an address.</param>
    internal void CollectMarkupMatches(
        ReadOnlySpan<char> text, List<MarkupMatch> into, bool includeSelfClosing, StandingMarkup? standing, bool includeBare = false)
    {
        into.Clear();
        var visitor = new MatchVisitor(this, into, includeSelfClosing, includeBare);
        Prepared.rules.Walk(text, ref visitor, standing: standing);
    }

    /// <summary>The cells and the captions of the tables in a text, which are ranges without markup of their own.</summary>
    internal List<MarkupMatch> CollectTableCells(ReadOnlySpan<char> text)
    {
        var visitor = new CellVisitor(this, []);
        Prepared.rules.Walk(text, ref visitor);
        return visitor.Cells;
    }

    /// <summary>What a modifier gets from the markup that a rule writes for a parameter.</summary>
    internal StrongBox<ModifierParameters>? ReadBack(ParseRule rule, string? parameter)
    {
        var matches = new List<MarkupMatch>();
        CollectMarkupMatches(rule.Apply("x", parameter), matches, includeSelfClosing: false);
        foreach (var match in matches)
            if (match.rule == rule) return match.range.FullParameters;
        return null;
    }

    /// <summary>The markup that a text leaves open, one after the other; null for none.</summary>
    /// <param name="text">The source text.</param>
    /// <param name="end">The text ends here; some of what follows it, so that markup may end there.</param>
    public string? CollectOpenMarkup(ReadOnlySpan<char> text, int end = int.MaxValue)
    {
        var visitor = new NoVisitor();
        Prepared.rules.Walk(text, ref visitor, end: end);
        return rules.OpenMarkupAtEnd;
    }

    void CreateSpanForRule(ParseRule rule, in ParsedRange range)
    {
        if (ruleToModifier.GetValueOrDefault(rule) is { } modifier) AddSpan(rule, range, modifier);
    }

    void AddSpan(ParseRule rule, in ParsedRange range, BaseModifier modifier) =>
        spans.Add(new(range.start, range.end, modifier, range.Parameters, range.sourceRule ?? rule, range.channel, range.payload, range.matchKey));

    /// <summary>Styles markup that stays in the text. Of styles of one kind, the most specific wins.</summary>
    void CreateChromeSpans(ParseRule rule, in ParsedRange range, IReadOnlyList<ChromeRule?>? chrome)
    {
        if (chrome is null || !range.HasMarkup) return;
        var markupRule = range.sourceRule ?? rule;
        var modifier = ruleToModifier.GetValueOrDefault(markupRule) ?? ruleToModifier.GetValueOrDefault(rule);
        for (var i = 0; i < chrome.Count; i++)
        {
            if (chrome[i] is not { Style: { } style, Selector: { } selector } candidate || !selector.Matches(markupRule, modifier)) continue;
            if (!ChromeWins(chrome, i, style, selector.Specificity, markupRule, modifier)) continue;
            var parameters = ModifierParameters.Explicit(candidate.Parameter);
            spans.Add(new(range.openStart, range.openEnd, style, parameters, markupRule));
            if (range.closeStart < range.closeEnd) spans.Add(new(range.closeStart, range.closeEnd, style, parameters, markupRule));
        }
    }

    static bool ChromeWins(IReadOnlyList<ChromeRule?> chrome, int index, BaseModifier style, int specificity, ParseRule rule, BaseModifier? modifier)
    {
        for (var i = 0; i < chrome.Count; i++)
        {
            if (i == index || chrome[i] is not { Style: { } other, Selector: { } selector }) continue;
            var isStronger = selector.Specificity > specificity || selector.Specificity == specificity && i < index;
            if (isStronger && style.SignatureMatches(other) && selector.Matches(rule, modifier)) return false;
        }
        return true;
    }

    /// <summary>Cuts the visible markup out of all other spans, so that only its own style applies to it.</summary>
    void ProtectChromeSpans(IReadOnlyList<ChromeRule?>? chrome)
    {
        if (chrome is null) return;
        CollectVisibleMarkup(chrome);
        if (visibleMarkup.Count == 0) return;

        spanClipScratch.Clear();
        foreach (var span in spans)
        {
            // A single thing in the text has an empty span.
            if (span.start == span.end || IsChrome(chrome, span.modifier))
            {
                spanClipScratch.Add(span);
                continue;
            }
            var start = span.start;
            var segment = span.segmentId;
            for (var i = FirstEndingAfter(visibleMarkup, start); i < visibleMarkup.Count && visibleMarkup[i].Start < span.end; i++)
            {
                AddPiece(span, start, visibleMarkup[i].Start, ref segment);
                start = visibleMarkup[i].End;
            }
            AddPiece(span, start, span.end, ref segment);
        }
        spans.Clear();
        spans.AddRange(spanClipScratch);
        spanClipScratch.Clear();
    }

    /// <summary>In the order of the text, with what touches united.</summary>
    void CollectVisibleMarkup(IReadOnlyList<ChromeRule?> chrome)
    {
        visibleMarkup.Clear();
        foreach (var span in spans)
            if (IsChrome(chrome, span.modifier)) visibleMarkup.Add((span.start, span.end));
        visibleMarkup.Sort();
        var count = 0;
        for (var i = 0; i < visibleMarkup.Count; i++)
        {
            var (start, end) = visibleMarkup[i];
            if (count > 0 && start <= visibleMarkup[count - 1].End)
                visibleMarkup[count - 1] = (visibleMarkup[count - 1].Start, Math.Max(end, visibleMarkup[count - 1].End));
            else
                visibleMarkup[count++] = (start, end);
        }
        visibleMarkup.RemoveRange(count, visibleMarkup.Count - count);
    }

    static bool IsChrome(IReadOnlyList<ChromeRule?> chrome, BaseModifier? modifier)
    {
        for (var i = 0; i < chrome.Count; i++)
            if (modifier is not null && chrome[i]?.Style == modifier) return true;
        return false;
    }

    /// <summary>The first of several ranges, which are in order and apart, that reaches beyond a place.</summary>
    static int FirstEndingAfter(IReadOnlyList<(int Start, int End)> ranges, int place)
    {
        var (low, high) = (0, ranges.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (ranges[middle].End > place) high = middle;
            else low = middle + 1;
        }
        return low;
    }

    /// <summary>The first piece of a span keeps its segment; the others get new ones.</summary>
    void AddPiece(in AttributeSpan span, int start, int end, ref RangeSegmentId segment)
    {
        if (start >= end) return;
        if (!segment.IsValid) segment = span.source.AllocateSegmentId();
        spanClipScratch.Add(new(start, end, span.modifier, span.parameters, span.Attribution, segment, span.pointAffinity, span.tracking));
        segment = default;
    }

    readonly struct ParsingVisitor(AttributeParser parser, ParseProjection projection) : IMarkupVisitor
    {
        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            // The delimiters of a displayed formula are ranges of their own, but are shown with it.
            (int, int)? formula = ranges.buffer.Span is [{ edge: BlockEdge.FormulaStart, openStart: var start }, .., { closeEnd: var end }] ? (start, end) : null;
            foreach (ref readonly var range in ranges.buffer.Span)
            {
                var isText = isUnfinished && projection.IsClosedBehind?.Invoke(range.openEnd) != true;
                if (!StaysInText(formula ?? (range.openStart, range.closeEnd < range.openStart ? range.end : range.closeEnd), isText))
                {
                    MarkupEdit.Add(range, parser.edits);
                    parser.CreateSpanForRule(rule, range);
                }
                // An editor shows unfinished markup as the text that it still is.
                else if (!isText || !projection.StripCompleted)
                {
                    if (isText || !range.IsSelfClosing) parser.CreateSpanForRule(rule, range);
                    parser.CreateChromeSpans(rule, range, projection.Chrome);
                }
            }
        }

        bool StaysInText((int Start, int End) markup, bool isText)
        {
            if (!projection.PlainText) return false;
            if (isText || !projection.StripCompleted) return true;
            return projection.RevealStart >= 0 && projection.RevealEnd >= markup.Start && projection.RevealStart <= markup.End;
        }
    }

    readonly struct CleanTextVisitor(AttributeParser parser) : IMarkupVisitor
    {
        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            foreach (ref readonly var range in ranges.buffer.Span) parser.CreateSpanForRule(rule, range);
        }
    }

    readonly struct DerivedVisitor(AttributeParser parser, IReadOnlyList<(int Start, int End)>? protectedRanges) : IMarkupVisitor
    {
        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            foreach (ref readonly var range in ranges.buffer.Span)
                if (range.start < range.end && !OverlapsProtected(range.start, range.end)) parser.AddSpan(rule, range, parser.derivedModifiers[rule]);
        }

        bool OverlapsProtected(int start, int end)
        {
            if (protectedRanges is null) return false;
            var next = FirstEndingAfter(protectedRanges, start);
            return next < protectedRanges.Count && protectedRanges[next].Start < end;
        }
    }

    readonly struct MatchVisitor(AttributeParser parser, List<MarkupMatch> into, bool includeSelfClosing, bool includeBare) : IMarkupVisitor
    {
        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            foreach (ref readonly var range in ranges.buffer.Span)
                if (range.IsRemovableMarkup || includeSelfClosing && range.IsSelfClosing || includeBare && range is { HasMarkup: false, payload: null })
                    into.Add(new(parser.ruleToModifier.GetValueOrDefault(rule), rule, range));
        }
    }

    readonly struct CellVisitor(AttributeParser parser, List<MarkupMatch> cells) : IMarkupVisitor
    {
        public List<MarkupMatch> Cells => cells;

        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            foreach (ref readonly var range in ranges.buffer.Span)
                if (range.payload is TableCellSpec) cells.Add(new(parser.ruleToModifier.GetValueOrDefault(rule), rule, range));
        }
    }

    readonly struct EditVisitor(List<MarkupEdit> edits) : IMarkupVisitor
    {
        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            foreach (ref readonly var range in ranges.buffer.Span) MarkupEdit.Add(range, edits);
        }
    }
}
