using System.Text;

namespace Halvane;

/// <summary>Between markup and a document. Places of the shown text are code points; those of the markup are UTF-16 units.</summary>
static partial class AttributedDocumentMarkup
{
    /// <summary>Reads markup: returns the text that it shows, and fills a list with its annotations. Unfinished markup is text.</summary>
    public static string Import(AttributeParser? parser, string source, List<SourceAnnotation> annotations) =>
        new Importer(parser, source, mapsPlaces: false).Read(annotations);

    /// <summary>The same as a text shows it that nobody edits: a tag that nothing closes has an effect up to the end, and a bare address is a link.</summary>
    public static string ImportShown(AttributeParser parser, string source, List<SourceAnnotation> annotations) =>
        new Importer(parser, source, mapsPlaces: false, isReadOnly: true).Read(annotations);

    /// <summary>The same with the ways between the places of both.</summary>
    public static string Import(
        AttributeParser? parser, string source, List<SourceAnnotation> annotations, out SourceMap map, StandingMarkup? standing = null)
    {
        var importer = new Importer(parser, source, mapsPlaces: true, standing);
        var text = importer.Read(annotations);
        map = importer.Map;
        return text;
    }

    enum MarkupEventKind : byte { Removal, Replacement, RangeStart, RangeEnd, OpenTag }

    readonly record struct MarkupEvent(int Start, int End, int Match, MarkupEventKind Kind);

    /// <summary>One walk over the markup, from one place where something happens to the next.</summary>
    sealed class Importer
    {
        readonly string source;
        readonly List<AttributeParser.MarkupMatch> matches = [], open;
        readonly StringBuilder shown = new();
        readonly int[]? toDocument;
        readonly List<int>? toInsertion;
        int shownCount;

        public Importer(AttributeParser? parser, string source, bool mapsPlaces, StandingMarkup? standing = null, bool isReadOnly = false)
        {
            this.source = source;
            parser?.CollectMarkupMatches(source, matches, includeSelfClosing: true, standing, includeBare: isReadOnly);
            open = isReadOnly ? [] : matches.FindAll(static match => !match.IsComplete);
            if (open.Count > 0) matches.RemoveAll(static match => !match.IsComplete);
            LeaveBracesToCommands();
            if (mapsPlaces) (toDocument, toInsertion) = (new int[source.Length + 1], [0]);
        }

        /// <summary>A table takes out every brace in it, also one that closes a command: written for both, there would be one more each time.</summary>
        void LeaveBracesToCommands()
        {
            if (!matches.Exists(static match => match.range.IsSelfClosing && match.rule is TabularParseRule)) return;
            var closes = new HashSet<int>();
            foreach (var match in matches)
                if (!match.range.IsSelfClosing && match.range.closeStart < match.range.closeEnd) closes.Add(match.range.closeStart);
            matches.RemoveAll(match => match.range is { IsSelfClosing: true, insertString: "" } range && closes.Contains(range.openStart));
        }

        /// <summary>The tags that nothing closes, and where they stand in the text that is shown.</summary>
        public List<(int Place, string Markup)> OpenTags { get; } = [];

        public SourceMap Map => new(toDocument!, [.. toInsertion!]);

        public string Read(List<SourceAnnotation> annotations)
        {
            annotations.Clear();
            if (matches.Count + open.Count == 0 && toDocument is null) return source;
            var ranges = new (int Start, int End)[matches.Count];
            Array.Fill(ranges, (-1, -1));
            Walk(CollectEvents(), ranges);
            for (var i = 0; i < ranges.Length; i++)
            {
                // Markup that stands inside other markup was never reached. Markers around nothing but other markers would be text once written anew.
                if (ranges[i].Start < 0 || ranges[i].Start >= ranges[i].End && (matches[i].range.sourceRule ?? matches[i].rule) is MarkdownWrapRule) continue;
                var annotation = Annotate(i, ranges[i].Start, Math.Max(ranges[i].Start, ranges[i].End));
                if (matches[i].range.edge is BlockEdge.End && annotation.start < annotation.end)
                {
                    // Who deletes the line end behind a table doesn't mean the end of the table.
                    annotations.Add(annotation with { end = annotation.start, replacement = "" });
                    annotation.prefix = "";
                }
                annotations.Add(annotation);
            }
            return shown.ToString();
        }

        List<MarkupEvent> CollectEvents()
        {
            var events = new List<MarkupEvent>(matches.Count * 4);
            for (var i = 0; i < matches.Count; i++)
            {
                var range = matches[i].range;
                if (range.IsSelfClosing)
                {
                    events.Add(new(range.openStart, range.openEnd, i, MarkupEventKind.Replacement));
                    continue;
                }
                if (range.openStart < range.openEnd) events.Add(new(range.openStart, range.openEnd, i, MarkupEventKind.Removal));
                if (range.closeStart >= 0 && range.closeStart < range.closeEnd) events.Add(new(range.closeStart, range.closeEnd, i, MarkupEventKind.Removal));
                var (start, end) = (Math.Clamp(range.start, 0, source.Length), Math.Clamp(range.end, 0, source.Length));
                events.Add(new(start, start, i, MarkupEventKind.RangeStart));
                events.Add(new(end, end, i, MarkupEventKind.RangeEnd));
            }
            for (var i = 0; i < open.Count; i++) events.Add(new(open[i].range.openStart, open[i].range.openStart, i, MarkupEventKind.OpenTag));
            events.Sort(static (a, b) => a.Start.CompareTo(b.Start));
            return events;
        }

        void Walk(List<MarkupEvent> events, (int Start, int End)[] ranges)
        {
            var (place, next, markupEnd) = (0, 0, 0);
            while (true)
            {
                toDocument?[place] = shownCount;
                var replacement = -1;
                for (; next < events.Count && events[next].Start <= place; next++)
                {
                    var (start, end, match, kind) = events[next];
                    markupEnd = Math.Max(markupEnd, end);
                    if (kind is MarkupEventKind.RangeStart) ranges[match].Start = shownCount;
                    else if (kind is MarkupEventKind.RangeEnd) ranges[match].End = shownCount;
                    else if (kind is MarkupEventKind.OpenTag) OpenTags.Add((shownCount, Slice(start, open[match].range.openEnd)));
                    else if (kind is MarkupEventKind.Replacement && start == place) replacement = Math.Max(replacement, match);
                }
                if (place == source.Length) return;
                if (replacement >= 0) ranges[replacement] = Replace(matches[replacement].range, events, next);

                var stop = next < events.Count ? events[next].Start : source.Length;
                place = place < markupEnd ? Skip(place, Math.Min(stop, markupEnd)) : Copy(place, stop);
            }
        }

        (int Start, int End) Replace(in ParsedRange range, List<MarkupEvent> events, int next)
        {
            var start = shownCount;
            if (!StandsAtLineEnd(range, events, next))
            {
                shown.Append(range.insertString);
                shownCount += Utf16.CountCodepoints(range.insertString);
            }
            toInsertion?.AddRange(Enumerable.Repeat(range.openEnd, shownCount - start));
            return (start, shownCount);
        }

        /// <summary>The edge of a block needs no line end there: other markup may stand between them.</summary>
        bool StandsAtLineEnd(in ParsedRange range, List<MarkupEvent> events, int next)
        {
            if (range.edge is BlockEdge.None) return false;
            if (range.edge is BlockEdge.Start or BlockEdge.FormulaStart) return shown.Length == 0 || UnicodeData.IsMandatoryBreakChar(shown[^1]);
            var end = range.openEnd;
            for (; next < events.Count && events[next].Start <= end; next++)
            {
                if (events[next].Start < end) continue;
                if (events[next].Kind is MarkupEventKind.Removal) end = events[next].End;
                // The end of a cell or a caption ends the line as well.
                else if (events[next].Kind is MarkupEventKind.Replacement && range.edge is BlockEdge.FormulaEnd
                    && matches[events[next].Match].range is { edge: BlockEdge.None or BlockEdge.End, insertString: "\u2029" }) return true;
            }
            if (range.edge is BlockEdge.FormulaEnd) return end == source.Length || UnicodeData.IsMandatoryBreakChar(source[end]);
            // Behind a line end that belongs to the markup, the next one ends an empty line.
            return source[range.openEnd - 1] != '\n' && (end == source.Length || source[end] == '\n');
        }

        int Skip(int from, int to)
        {
            toDocument?.AsSpan(from + 1, to - from - 1).Fill(shownCount);
            return to;
        }

        int Copy(int from, int to)
        {
            var place = from;
            while (place < to)
            {
                var size = Utf16.SizeAt(source, place);
                toDocument?.AsSpan(place + 1, size).Fill(shownCount + 1);
                place += size;
                shownCount++;
                toInsertion?.Add(place);
            }
            shown.Append(source, from, place - from);
            return place;
        }

        SourceAnnotation Annotate(int index, int start, int end)
        {
            var match = matches[index];
            var range = match.range;
            (range.openStart, range.openEnd) = MarkupOf(index);
            // What is typed at the end of markup goes behind it.
            if (start < end) toInsertion?[end] = Math.Max(toInsertion[end], range.IsSelfClosing ? range.openEnd : range.closeEnd);
            var (prefix, suffix) = (Slice(range.openStart, range.openEnd), range.closeStart < 0 ? null : Slice(range.closeStart, range.closeEnd));
            if (!range.HasMarkup) (prefix, suffix) = ("", "");
            // Two backslashes behind a formula end a line that ends anyway, and would take along a star that is typed there.
            else if (range.payload is MathRangeRole.Display && Slice(matches[index + 1].range.openStart, range.openEnd).IndexOf(@"\\") is >= 0 and var lineBreak)
                prefix = Slice(range.openStart, matches[index + 1].range.openStart + lineBreak);
            // A tag that nothing closes is written anew, with its end.
            else if (!match.IsComplete) (prefix, suffix) = (null, null);
            else if ((range.sourceRule ?? match.rule) is RubyParseRule ruby) (prefix, suffix) = ruby.WrittenAlone(prefix, suffix!);
            return new()
            {
                start = start,
                end = end,
                modifier = match.modifier,
                rule = match.rule,
                sourceRule = range.sourceRule ?? match.rule,
                parameter = range.Parameters.PrimaryValue ?? range.Parameters.ResolvedValue,
                fullParameters = range.IsSelfClosing ? null : range.FullParameters,
                prefix = prefix,
                suffix = suffix,
                replacement = range.insertString,
                kind = range.IsSelfClosing ? SourceAnnotationKind.Replacement
                    : match.modifier is null ? SourceAnnotationKind.Protection : SourceAnnotationKind.Style,
                order = index,
            };
        }

        /// <summary>
        /// A displayed formula stands between two delimiters. Their markup goes with it, so that no edit can part them. Nor can one part the backslash of a
        /// table from the rest: the line end before it stands for nothing.
        /// </summary>
        (int Start, int End) MarkupOf(int index)
        {
            var range = matches[index].range;
            if (IsFormula(index)) return (matches[index - 1].range.openStart, matches[index + 1].range.openEnd);
            if (range.edge is BlockEdge.Start) return (range.openStart, range.openEnd - 1);
            if (index > 0 && matches[index - 1].range is { edge: BlockEdge.Start } edge && edge.openEnd == range.openStart) return (range.openStart - 1, range.openEnd);
            return IsFormula(index - 1) || IsFormula(index + 1) ? (range.openStart, range.openStart) : (range.openStart, range.openEnd);

            bool IsFormula(int i) => i >= 0 && i < matches.Count && matches[i].range.payload is MathRangeRole.Display;
        }

        string Slice(int start, int end)
        {
            start = Math.Clamp(start, 0, source.Length);
            return source[start..Math.Clamp(end, start, source.Length)];
        }
    }
}
