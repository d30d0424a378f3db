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
                if (range.label is { Length: > 0 } label && parser.ruleToModifier.GetValueOrDefault(rule) is not null)
                    parser.wholeLabels.TryAdd(label, (range.start, range.end));
            }
        }
    }
}
