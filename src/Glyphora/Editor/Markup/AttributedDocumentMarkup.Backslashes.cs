using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

// Who types a path means its backslashes as text, and who types "\*" may not want a list, or italics. Only what it would be without the backslash tells.
static partial class AttributedDocumentMarkup
{
    /// <summary>
    /// Adds an escape for each backslash that is text but would be read as an escape. It is one only if it keeps what was just typed from completing markup.
    /// </summary>
    /// <param name="parser">Reads the markup.</param>
    /// <param name="text">The text.</param>
    /// <param name="typed">What was typed, in places of the text.</param>
    /// <param name="annotations">Those of the text.</param>
    /// <returns>The places of the backslashes that are text.</returns>
    public static List<int> AddLooseEscapes(AttributeParser? parser, string text, TextRange typed, List<SourceAnnotation> annotations)
    {
        if (parser?.LiteralEscapeRule() is not { EscapePrefix: var escape } || !text.Contains(escape)) return [];
        var (loose, doubtful) = (new List<int>(), new List<int>());
        var covered = new CoveredRanges(CollectionsMarshal.AsSpan(annotations), static annotation => !annotation.IsStyle);
        var markup = new CoveredRanges(parser.FindOwnBackslashes(text));
        foreach (var (backslash, i) in parser.FindEscapes(text))
        {
            if (covered.Contain(backslash) || markup.Contain(i)) continue;
            loose.Add(backslash);
            if (text[i + 1] != escape && !covered.Contain(backslash + 1)) doubtful.Add(backslash);
        }
        if (doubtful.Count > 0 || loose.Count > 0 && parser.ProtectsContent) RemoveEffective(leftOut: doubtful);
        // A marker that ends nothing behind a space may do so behind a backslash.
        if (doubtful.Exists(loose.Contains)) RemoveEffective(leftOut: []);
        foreach (var position in loose) annotations.Add(EscapedEscape(parser, position, escape));
        return loose;

        // Reads the text without some backslashes. What is behind one, and markup now, was meant to be text. In code and the like, there are no escapes.
        void RemoveEffective(List<int> leftOut)
        {
            var (start, end) = (Moved(typed.start), Moved(typed.End));
            var (rest, position) = (new StringBuilder(text.Length), 0);
            for (var i = 0; i < text.Length; i += Utf16.SizeAt(text, i), position++)
                if (!IsLeftOut(position)) rest.Append(text, i, Utf16.SizeAt(text, i));
            var others = annotations.ConvertAll(one => one with { start = Moved(one.start), end = Moved(one.end) });
            foreach (var place in loose)
                if (!IsLeftOut(place)) others.Add(EscapedEscape(parser, Moved(place), escape));

            var projection = BuildSyntaxInputProjection(rest.ToString(), CollectionsMarshal.AsSpan(others), escape);
            var (source, typedStart, typedEnd) = (projection.Source, projection.After[start], projection.Before[end]);
            var matches = new List<AttributeParser.MarkupMatch>();
            var standing = new StandingMarkup(CollectionsMarshal.AsSpan(others), projection, TextRange.Between(start, end));
            parser.CollectMarkupMatches(source, matches, includeSelfClosing: true, standing);
            matches.RemoveAll(match => !match.IsComplete
                || !IsTyped(match.range.openStart, match.range.openEnd) && !IsTyped(match.range.closeStart, match.range.closeEnd));
            loose.RemoveAll(backslash =>
            {
                var next = Moved(backslash) + (IsLeftOut(backslash) ? 0 : 1);
                var behind = projection.After[next];
                return matches.Exists(match => IsProtected(match, projection.Before[next]))
                    || doubtful.BinarySearch(backslash) >= 0 && (IsTypedTag(behind) || matches.Exists(match => IsMarkup(match.range, behind)));
            });

            bool IsLeftOut(int place) => leftOut.BinarySearch(place) >= 0;
            int Moved(int place) => place - (leftOut.BinarySearch(place) is var index && index < 0 ? ~index : index);
            bool IsTypedTag(int place) => parser.IsTagAt(source, place) && IsTyped(place, source.IndexOf('>', place) + 1);

            // A backslash that is typed itself does nothing yet.
            bool IsTyped(int from, int to) => start < end ? from < typedEnd && typedStart < to : typed.length == 0 && from <= typedEnd && typedStart <= to;
        }

        static bool IsMarkup(in ParsedRange range, int place) =>
            range.openStart <= place && place < range.openEnd || range.closeStart <= place && place < range.closeEnd;

        static bool IsProtected(in AttributeParser.MarkupMatch match, int place) =>
            match.range.start <= place && place <= match.range.end && (match.range.sourceRule ?? match.rule).ProtectsContent;
    }
}
