namespace Halvane;

// Of a long text, only a part is parsed. Here all of it is read: once, for whoever asks about places that may lie anywhere.
partial class AttributeParser
{
    /// <summary>The whole text as it is shown, and what it was read from.</summary>
    readonly CleanText wholeClean = new();
    string wholeShown = "";
    (Rope Document, int Version, int RulesRevision) wholeSource;

    /// <summary>Where the first range of each label lies in that, in UTF-16.</summary>
    readonly Dictionary<string, (int Start, int End)> wholeLabels = [];

    /// <summary>What the markup in it says to modifiers that count all of a text, in places of the document.</summary>
    readonly List<AttributeSpan> wholeSpans = [];

    /// <summary>The document of a long text, of which a part was parsed; null for a text that was parsed as a whole.</summary>
    internal Rope? WholeDocument => isShown ? whole.Text : null;

    /// <summary>All of that as it is shown.</summary>
    internal string? WholeText
    {
        get
        {
            if (WholeDocument is null) return null;
            EnsureTextSnapshot();
            return textSnapshot.ToString();
        }
    }

    /// <summary>From what is laid out to the whole text as it is shown, both in code points.</summary>
    internal int ToWhole(int rendered) => DocumentToWhole(owner.RenderedToDocumentCodepoint(rendered));

    internal int DocumentToWhole(int codepoint) => whole.RemovesMarkup ? ToShownText(whole.Text!, new(codepoint, 0)).start : codepoint;

    /// <summary>All ranges of a modifier in a long text, in code points of it as it is shown, and in the order in which they are applied.</summary>
    internal List<T> FindInWhole<T>(BaseModifier modifier, Func<TextRange, ModifierParameters, T> describe)
    {
        var (document, found, count) = (whole.Text!, new List<T>(), Utf16.CountCodepoints(WholeText));
        foreach (var span in whole.RemovesMarkup ? wholeSpans : owner.Window!.CollectAttributes())
            Add(TextRange.Between(ToShown(span.start), ToShown(span.end)), span.modifier, span.parameters);
        foreach (var (style, source, root, isWholeText) in registrations)
        {
            if (isWholeText) Add(new(0, count), root, ModifierParameters.Default(style.DefaultParameter));
            if (source is ParseRule || isWholeText || !ContainsModifier(root, modifier)) continue;
            var matches = new List<RangeSourceMatch>();
            source.Collect(textSnapshot, matches);
            foreach (var match in matches)
                foreach (var segment in match.Segments) Add(segment.Range, root, match.Parameters);
        }
        found.Reverse();
        return found;

        int ToShown(int place) => DocumentToWhole(document.CharToCodepointIndex(place));

        void Add(TextRange range, BaseModifier? root, in ModifierParameters parameters)
        {
            if (range.ClipTo(count) is { length: > 0 } text && ParametersFor(modifier, root, parameters) is { } own) found.Add(describe(text, own));
        }
    }

    /// <summary>All of a document without its markup.</summary>
    internal string ReadWhole(Rope document)
    {
        var current = (document, document.Version, RulesRevision);
        if (wholeSource == current) return wholeShown;
        ForgetWhole();
        wholeSource = current;
        wholeShown = document.ToString();
        var removed = new List<MarkupEdit>();
        var visitor = new WholeVisitor(this, removed);
        rules.Walk(wholeShown, ref visitor);
        if (removed.Count == 0) return wholeShown;
        wholeClean.Set(wholeShown, removed);
        return wholeShown = wholeClean.Span.ToString();
    }

    void ForgetWhole()
    {
        wholeClean.Clear();
        wholeLabels.Clear();
        wholeSpans.Clear();
        (wholeSource, wholeShown) = (default, "");
    }

    /// <summary>From the document as it is shown to its code points, which count its markup, too.</summary>
    internal TextRange ToSourceText(Rope document, TextRange range)
    {
        ReadWhole(document);
        return wholeClean.HasIndexRemap ? TextRange.Between(ToSource(range.start), ToSource(range.End)) : range;

        int ToSource(int codepoint) => document.CharToCodepointIndex(wholeClean.CleanCharToSourceChar(wholeClean.CleanCodepointToCleanChar(codepoint)));
    }

    /// <summary>The other way. Places outside the document are taken for its ends.</summary>
    internal TextRange ToShownText(Rope document, TextRange range)
    {
        ReadWhole(document);
        return wholeClean.HasIndexRemap ? TextRange.Between(ToShown(range.start), ToShown(range.End)) : range;

        int ToShown(int codepoint) => wholeClean.CleanCharToCleanCodepoint(
            wholeClean.SourceCharToCleanChar(document.CodepointToCharIndex(Math.Clamp(codepoint, 0, document.CodepointCount))));
    }

    /// <summary>As <see cref="TryGetLabeledSpan"/>, for labels anywhere in a document, and in its code points.</summary>
    internal bool TryGetLabeledSpan(Rope document, string label, out TextRange range)
    {
        ReadWhole(document);
        var isFound = wholeLabels.TryGetValue(label, out var place);
        range = isFound ? TextRange.Between(document.CharToCodepointIndex(place.Start), document.CharToCodepointIndex(place.End)) : default;
        return isFound;
    }

    readonly struct WholeVisitor(AttributeParser parser, List<MarkupEdit> removed) : IMarkupVisitor
    {
        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            foreach (ref readonly var range in ranges.buffer.Span)
            {
                MarkupEdit.Add(range, removed);
                if (parser.ruleToModifier.GetValueOrDefault(rule) is not { } modifier) continue;
                if (range.label is { Length: > 0 } label) parser.wholeLabels.TryAdd(label, (range.start, range.end));
                if (CompositeModifier.FindLeaf(modifier, typeof(RevealModifier)) is not null)
                    parser.wholeSpans.Add(new(range.start, range.end, modifier, range.Parameters, rule));
            }
        }
    }
}
