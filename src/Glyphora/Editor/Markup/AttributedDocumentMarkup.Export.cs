using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

static partial class AttributedDocumentMarkup
{
    /// <summary>Markup, and for each place of the shown text three places in it.</summary>
    /// <param name="Source">The markup.</param>
    /// <param name="Before">Before all markup that stands there.</param>
    /// <param name="Insertion">Between what closes there and what opens.</param>
    /// <param name="After">Behind all of it.</param>
    public readonly record struct Projection(string Source, int[] Before, int[] Insertion, int[] After)
    {
        public SourceMap CreateMap()
        {
            var toDocument = new int[Source.Length + 1];
            for (int i = 0, position = 0; i < toDocument.Length; i++)
            {
                while (position + 1 < Before.Length && Before[position + 1] <= i) position++;
                toDocument[i] = position;
            }
            return new(toDocument, Insertion);
        }
    }

    /// <summary>Writes markup that is properly nested: of two styles that overlap, the later is closed and opened again.</summary>
    /// <param name="text">The text as it is shown.</param>
    /// <param name="annotations">Its annotations.</param>
    /// <param name="escape">The character that makes markup text, if there is one.</param>
    public static string Export(string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape) =>
        annotations.IsEmpty ? text : new Exporter(text, annotations, escape, includesStyles: true, mapsPlaces: false).Write().Source;

    public static Projection BuildProjection(string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape) =>
        new Exporter(text, annotations, escape, includesStyles: true, mapsPlaces: true).Write();

    /// <summary>Without the styles: what a parser has to see to tell which of the text has become markup.</summary>
    public static Projection BuildSyntaxInputProjection(string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape) =>
        new Exporter(text, annotations, escape, includesStyles: false, mapsPlaces: true).Write();

    /// <summary>What a rule writes before and behind a text.</summary>
    public static bool TryGetExportSyntax(ParseRule? rule, string? parameter, out string? prefix, out string? suffix)
    {
        const char content = '\uFFFF';
        (prefix, suffix) = rule?.Apply(content.ToString(), parameter)?.Split(content, 2) is [var before, var behind] ? (before, behind) : (null, null);
        return prefix is not null;
    }

    sealed class Exporter
    {
        readonly string text;
        readonly char? escape;
        readonly int count;
        readonly List<SourceAnnotation> pieces = [];
        readonly StringBuilder output;
        readonly int[] before = [], insertion = [], after = [];

        /// <summary>The pieces that cover the present place, and those whose markup is open; the outer ones first.</summary>
        readonly List<int> wanted = [], open = [];

        int position, charIndex, nextPiece, tableDepth;

        /// <summary>Gets the markers that depend on what stands beside them, if somebody asks.</summary>
        public List<(SourceAnnotation Style, MarkdownWrapRule Rule, int Position, int CharIndex, int Place, bool IsOpening)>? Markers { get; init; }

        /// <summary>Where lines end. Looked for only if there are links.</summary>
        List<int>? lineEnds;

        /// <summary>The text ends in a bare escape, which would turn the markup behind it into text.</summary>
        bool isEscapeOpen;

        public Exporter(string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape, bool includesStyles, bool mapsPlaces)
        {
            (this.text, this.escape, count) = (text, escape, Utf16.CountCodepoints(text));
            foreach (var annotation in annotations)
            {
                var piece = annotation;
                if (piece.IsStyle && !includesStyles && !piece.BeginsLine) continue;
                // A style that no markup can express is lost; its text stays.
                if (piece.prefix is null && !TryGetExportSyntax(piece.sourceRule ?? piece.rule, piece.parameter, out piece.prefix, out piece.suffix))
                    continue;
                piece.start = Math.Clamp(piece.start, 0, count);
                piece.end = Math.Clamp(piece.end, piece.start, count);
                if ((piece.sourceRule ?? piece.rule) is MarkdownLinkParseRule) AddLines(piece);
                else pieces.Add(piece);
            }
            pieces.Sort(SourceAnnotation.CompareAnnotations);
            UniteCode();
            PartCrossingMarkers();
            output = new(text.Length + pieces.Count * 8);
            if (mapsPlaces) (before, insertion, after) = (new int[count + 1], new int[count + 1], new int[count + 1]);
        }

        /// <summary>Of two pieces of code that touch, the backticks between them would be a part. Nor may those in a piece end it.</summary>
        void UniteCode()
        {
            for (int i = 0, last = -1; i < pieces.Count; i++)
            {
                if (pieces[i].sourceRule is not CodeSpanRule) continue;
                if (last >= 0 && pieces[last].end >= pieces[i].start)
                {
                    pieces[last] = pieces[last] with { end = Math.Max(pieces[last].end, pieces[i].end) };
                    pieces.RemoveAt(i--);
                }
                else last = i;
            }
            if (!text.Contains('`')) return;
            var (place, index) = (0, 0);
            foreach (ref var piece in CollectionsMarshal.AsSpan(pieces))
                if (piece.sourceRule is CodeSpanRule)
                    piece.prefix = piece.suffix = CodeSpanRule.MarkerFor(text.AsSpan(CharAt(piece.start)..CharAt(piece.end)), piece.prefix!.Length);

            int CharAt(int position)
            {
                for (; place < position; place++) index += Utf16.SizeAt(text, index);
                return index;
            }
        }

        /// <summary>
        /// Where bold text begins in italic text and ends behind it, in the middle of a word, "*****" would stand, which nobody can tell apart. The first of
        /// the two is parted where the second begins.
        /// </summary>
        void PartCrossingMarkers()
        {
            var count = pieces.Count;
            for (var i = 0; i < count; i++)
            {
                if (MarkersOf(i) is not { } first) continue;
                for (var k = i + 1; k < count && pieces[k].start < pieces[i].end; k++)
                {
                    if (pieces[i].start == pieces[k].start || pieces[i].end >= pieces[k].end) continue;
                    if (MarkersOf(k) is not { } second || second == first || second.Marker![0] != first.Marker![0] || IsWhiteSpaceAt(pieces[i].end)) continue;
                    pieces.Add(pieces[i] with { start = pieces[k].start });
                    pieces[i] = pieces[i] with { end = pieces[k].start };
                }
            }
            if (pieces.Count > count) pieces.Sort(SourceAnnotation.CompareAnnotations);
        }

        bool IsWhiteSpaceAt(int place)
        {
            var i = 0;
            for (; place > 0; place--) i += Utf16.SizeAt(text, i);
            return char.IsWhiteSpace(text[i]);
        }

        /// <summary>A link in Markdown ends with its line.</summary>
        void AddLines(SourceAnnotation link)
        {
            lineEnds ??= FindLineEnds();
            for (var i = lineEnds.BinarySearch(link.start) is var found && found < 0 ? ~found : found; i < lineEnds.Count && lineEnds[i] < link.end; i++)
            {
                if (link.start < lineEnds[i]) pieces.Add(link with { end = lineEnds[i] });
                link.start = lineEnds[i] + 1;
                if (link.start == link.end) return;
            }
            pieces.Add(link);
        }

        List<int> FindLineEnds()
        {
            var found = new List<int>();
            for (int i = 0, place = 0; i < text.Length; i += Utf16.SizeAt(text, i), place++)
                if (text[i] == '\n') found.Add(place);
            return found;
        }

        public Projection Write()
        {
            while (true)
            {
                if (isEscapeOpen && HasMarkupHere()) output.Append(escape);
                Mark(before);
                WriteWhatBeginsTheLine();
                wanted.RemoveAll(i => pieces[i].end <= position);
                // Code that goes on would be closed again at once for a style that begins here.
                TransitionStack(opensInnermost: !BeginsStyleHere());
                Mark(insertion);
                var replacement = WriteWhatBeginsHere();
                Mark(after);
                if (position == count) return new(output.ToString(), before, insertion, after);

                var isPlain = replacement?.rule?.ProvidesLiteralEscape == true && wanted.Exists(ProtectsContent);
                var isRowEnd = tableDepth > 0 && replacement is { rule: BackslashEscapeRule, replacement: "\\" };
                output.Append(isPlain ? replacement?.replacement : isRowEnd ? TabularParseRule.Backslash : replacement?.prefix);
                Advance(replacement?.end ?? NextBoundary(), writesText: replacement is null);
            }
        }

        /// <summary>Behind any other markup it would be text.</summary>
        void WriteWhatBeginsTheLine()
        {
            for (var i = nextPiece; i < pieces.Count && pieces[i].start <= position; i++)
                if (pieces[i].BeginsLine) output.Append(pieces[i].prefix);
        }

        /// <returns>The replacement that takes the place of the text from here on.</returns>
        SourceAnnotation? WriteWhatBeginsHere()
        {
            var first = nextPiece;
            SourceAnnotation? replacement = null;
            for (; nextPiece < pieces.Count && pieces[nextPiece].start <= position; nextPiece++)
            {
                var piece = pieces[nextPiece];
                if (piece is { IsAtomic: true, sourceRule: TabularParseRule, prefix: { } markup }) tableDepth += TabularParseRule.DepthChange(markup);
                if (piece.end <= position || piece.BeginsLine) continue;
                if (piece.IsAtomic) replacement = piece.start == position ? piece : replacement;
                else if (!string.IsNullOrEmpty(piece.suffix)) wanted.Insert(ProtectsContent(nextPiece) ? wanted.Count : wanted.Count(i => !ProtectsContent(i)), nextPiece);
            }
            // A style that begins in a table doesn't begin before it.
            for (var i = first; i < nextPiece; i++)
                if (pieces[i].IsAtomic && IsEmpty(i)) output.Append(pieces[i].prefix);
            TransitionStack();

            // The longer ones come first: markup that has no end, then markup that has no content.
            for (var i = first; i < nextPiece; i++)
                if (pieces[i] is { BeginsLine: false, IsAtomic: false } && (IsEmpty(i) || pieces[i].suffix == "")) output.Append(pieces[i].prefix);
            for (var i = nextPiece - 1; i >= first; i--)
                if (IsEmpty(i)) output.Append(pieces[i].suffix);
            return replacement;

            bool IsEmpty(int i) => pieces[i].start == pieces[i].end;
        }

        bool BeginsStyleHere()
        {
            for (var i = nextPiece; i < pieces.Count && pieces[i].start <= position; i++)
                if (pieces[i] is { BeginsLine: false, IsAtomic: false } piece && piece.end > position && !string.IsNullOrEmpty(piece.suffix) && !ProtectsContent(i)) return true;
            return false;
        }

        void TransitionStack(bool opensInnermost = true)
        {
            // Nor can one of those that protect their content stand in another: a link within a link parts that one.
            var wanted = this.wanted;
            if (wanted.Count > 1 && ProtectsContent(wanted[^2])) wanted = [.. wanted.Where(i => !ProtectsContent(i)), wanted[^1]];
            var shared = 0;
            while (shared < open.Count && shared < wanted.Count && open[shared] == wanted[shared]) shared++;
            for (; open.Count > shared; open.RemoveAt(open.Count - 1))
            {
                NoteMarker(open[^1], isOpening: false);
                output.Append(pieces[open[^1]].suffix);
            }
            while (open.Count < wanted.Count && (opensInnermost || !ProtectsContent(wanted[open.Count])))
            {
                open.Add(wanted[open.Count]);
                NoteMarker(open[^1], isOpening: true);
                output.Append(pieces[open[^1]].prefix);
            }
        }

        void NoteMarker(int piece, bool isOpening)
        {
            if (Markers is not null && MarkersOf(piece) is { } rule) Markers.Add((pieces[piece], rule, position, charIndex, output.Length, isOpening));
        }

        MarkdownWrapRule? MarkersOf(int piece) =>
            CompositeParseRule.FindLeaf<MarkdownWrapRule>(pieces[piece].sourceRule ?? pieces[piece].rule) is { } rule && rule.Marker == pieces[piece].prefix ? rule : null;

        /// <summary>Such markup is always the innermost: other markup in it, as a bold word in a link, would be text.</summary>
        bool ProtectsContent(int piece) => (pieces[piece].sourceRule ?? pieces[piece].rule)?.ProtectsContent == true;

        /// <summary>Inside markup that protects its content, an escape is a character like any other.</summary>
        bool HasMarkupHere() => !wanted.Exists(ProtectsContent)
            && (nextPiece < pieces.Count && pieces[nextPiece].start <= position || wanted.Exists(i => pieces[i].end <= position));

        int NextBoundary()
        {
            var boundary = nextPiece < pieces.Count ? pieces[nextPiece].start : count;
            foreach (var i in wanted) boundary = Math.Min(boundary, pieces[i].end);
            return boundary;
        }

        void Advance(int to, bool writesText)
        {
            isEscapeOpen = false;
            while (position < to)
            {
                var size = Utf16.SizeAt(text, charIndex);
                if (writesText) output.Append(text, charIndex, size);
                isEscapeOpen = writesText && !isEscapeOpen && text[charIndex] == escape;
                charIndex += size;
                position++;
                if (before.Length > 0) before[position] = insertion[position] = after[position] = output.Length;
            }
        }

        void Mark(int[] map)
        {
            if (map.Length > 0) map[position] = output.Length;
        }
    }
}
