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
        readonly bool includesStyles;
        readonly int count;
        readonly List<SourceAnnotation> pieces = [];
        readonly StringBuilder output;
        readonly int[] before = [], insertion = [], after = [];

        /// <summary>The pieces that cover the present place, and those whose markup is open; the outer ones first.</summary>
        readonly List<int> wanted = [], open = [];

        int position, charIndex, nextPiece, tableDepth;

        /// <summary>Where in the output the last table ends, and the last row before another.</summary>
        int tableEnd = -1, rowEnd = -1;

        /// <summary>Where in the output a space of the text was written last; markup that takes the spaces behind it along; and such that can have options.</summary>
        int spaceEnd = -1, cellStart = -1, rowStart = -1;

        /// <summary>Where in the output a style began or ended last, and a displayed formula.</summary>
        int styleEdge = -1, formulaEnd = -1;

        /// <summary>The last LaTeX command that ends in its name, and where in the output.</summary>
        (SourceAnnotation Markup, int End) command = (default, -1);

        /// <summary>Gets the markers that depend on what stands beside them, if somebody asks.</summary>
        public List<(SourceAnnotation Style, MarkdownWrapRule Rule, int Position, int CharIndex, int Place, bool IsOpening)>? Markers { get; init; }

        /// <summary>What is written: the annotations, in parts where markup can't say otherwise.</summary>
        public ReadOnlySpan<SourceAnnotation> Pieces => CollectionsMarshal.AsSpan(pieces);

        /// <summary>Where each code point begins. Looked for only if there are pairs among the characters.</summary>
        int[]? charIndexes;

        /// <summary>Line ends, brackets, objects, and where styles begin and end. Looked for only if there are styles in which all is text.</summary>
        List<(int Start, int End, char Char)>? breakers;

        HashSet<int>? tagEdges;

        /// <summary>The text ends in a bare escape, which would turn the markup behind it into text.</summary>
        bool isEscapeOpen;

        public Exporter(string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape, bool includesStyles, bool mapsPlaces)
        {
            (this.text, this.escape, this.includesStyles, count) = (text, escape, includesStyles, Utf16.CountCodepoints(text));
            foreach (var annotation in annotations)
            {
                var piece = annotation;
                if (piece.IsStyle && !includesStyles && !piece.BeginsLine) continue;
                // A style that no markup can express is lost; its text stays.
                if (piece.prefix is null)
                {
                    piece.sourceRule = CompositeParseRule.WriterOf(piece.sourceRule ?? piece.rule, piece.parameter);
                    if (!TryGetExportSyntax(piece.sourceRule, piece.parameter, out piece.prefix, out piece.suffix)) continue;
                }
                piece.start = Math.Clamp(piece.start, 0, count);
                piece.end = Math.Clamp(piece.end, piece.start, count);
                if (piece.TableMarkup == TabularParseRule.Nothing && IsBesideSpace(piece.start)) continue;
                if (piece.IsTextOnly) AddTextOnly(piece, annotations);
                else pieces.Add(piece);
            }
            pieces.Sort(SourceAnnotation.CompareAnnotations);
            UniteCode();
            Part(FindCrossingMarkers);
            Part(FindMarkersBehindTag);
            Part(FindTagsAtEdges);
            PutMarkersInside();
            output = new(text.Length + pieces.Count * 8);
            if (mapsPlaces) (before, insertion, after) = (new int[count + 1], new int[count + 1], new int[count + 1]);
        }

        /// <summary>Of two pieces of code that touch, the backticks between them would be a part.</summary>
        void UniteCode()
        {
            for (int i = 0, last = -1; i < pieces.Count; i++)
            {
                if (pieces[i].sourceRule is not CodeSpanRule) continue;
                if (last >= 0 && pieces[last].end >= pieces[i].start && !pieces.Exists(thing => thing.IsThing && thing.start == pieces[i].start))
                {
                    pieces[last] = pieces[last] with { end = Math.Max(pieces[last].end, pieces[i].end) };
                    pieces.RemoveAt(i--);
                }
                else last = i;
            }
            if (text.Contains('`')) KeepBackticksApart();
        }

        /// <summary>Has markup written in several pieces.</summary>
        /// <param name="findPlaces">Tells for each by its number where it is parted, the last place first.</param>
        void Part(Func<int, IEnumerable<int>> findPlaces)
        {
            var parts = new List<SourceAnnotation>();
            for (var i = 0; i < pieces.Count; i++)
                foreach (var place in findPlaces(i))
                {
                    if (place <= pieces[i].start || place >= pieces[i].end) continue;
                    parts.Add(pieces[i] with { start = place });
                    pieces[i] = pieces[i] with { end = place };
                }
            if (parts.Count == 0) return;
            pieces.AddRange(parts);
            pieces.Sort(SourceAnnotation.CompareAnnotations);
        }

        /// <summary>Backticks in code don't end it if its markers are longer. Those at its edges can't be a part of it, and are text beside it.</summary>
        void KeepBackticksApart()
        {
            if (!pieces.Exists(static piece => piece.sourceRule is CodeSpanRule)) return;
            var (loose, edges) = (new List<int>(), new SortedSet<int>());
            foreach (var piece in pieces)
                if (piece is { IsAtomic: false, BeginsLine: false, sourceRule: not CodeSpanRule }) edges.UnionWith([piece.start, piece.end]);
            // Where other markup begins or ends in code, that is written in two pieces, each with edges of its own.
            Part(i => pieces[i].sourceRule is CodeSpanRule ? edges.GetViewBetween(pieces[i].start, pieces[i].end).Reverse().Where(IsBesideBacktick) : []);
            foreach (ref var piece in CollectionsMarshal.AsSpan(pieces))
            {
                if (piece.sourceRule is not CodeSpanRule) continue;
                var (from, to) = (IndexOf(piece.start), IndexOf(piece.end));
                for (; from < to && text[from] == '`'; from++) piece.start++;
                for (; from < to && text[to - 1] == '`'; to--) piece.end--;
                piece.prefix = piece.suffix = CodeSpanRule.MarkerFor(text.AsSpan(from..to), piece.prefix!.Length);
                for (var i = 1; i <= from && text[from - i] == '`'; i++) loose.Add(piece.start - i);
                for (var i = 0; to + i < text.Length && text[to + i] == '`'; i++) loose.Add(piece.end + i);
            }
            pieces.RemoveAll(static piece => piece.sourceRule is CodeSpanRule && piece.start == piece.end);
            if (escape is null) return;
            foreach (var i in loose.Distinct())
                if (!pieces.Exists(piece => piece.IsAtomic && piece.Overlaps(i, i + 1))) pieces.Add(Escaped(i, '`', escape.Value));
            pieces.Sort(SourceAnnotation.CompareAnnotations);
        }

        bool IsBesideBacktick(int place) => place > 0 && CharAt(place - 1) == '`' || place < count && CharAt(place) == '`';

        /// <summary>
        /// Where bold text begins in italic text and ends behind it, in the middle of a word, "*****" would stand, which nobody can tell apart. The first of
        /// the two is parted where the second begins.
        /// </summary>
        int[] FindCrossingMarkers(int i)
        {
            if (MarkersOf(i) is not { } first) return [];
            for (var k = i + 1; k < pieces.Count && pieces[k].start < pieces[i].end; k++)
                if (pieces[i].start < pieces[k].start && pieces[i].end < pieces[k].end && MarkersOf(k) is { } second && second != first
                    && second.Marker![0] == first.Marker![0] && !char.IsWhiteSpace(CharAt(pieces[i].end))) return [pieces[k].start];
            return [];
        }

        /// <summary>Markers can't end behind a space or begin before one. Where they go on beyond the end of a tag that stands there, that is parted, and not they.</summary>
        int[] FindMarkersBehindTag(int i)
        {
            if (pieces[i] is not { IsStyle: true, BeginsLine: false } tag || tag.start == tag.end || MarkersOf(i) is not null || ProtectsContent(i)) return [];
            if (!char.IsWhiteSpace(CharAt(tag.end - 1)) && !IsSpaceBehind(tag.end)) return [];
            for (var k = i + 1; k < pieces.Count && pieces[k].start < tag.end; k++)
                if (pieces[k].start > tag.start && pieces[k].end > tag.end && MarkersOf(k) is not null) return [pieces[k].start];
            return [];
        }

        bool IsSpaceBehind(int place) => place < count && char.IsWhiteSpace(CharAt(place));

        /// <summary>In the middle of a word, a tag that begins or ends together with markers around it gets markers of its own, which can go inside.</summary>
        int[] FindTagsAtEdges(int i)
        {
            if (MarkersOf(i) is null) return [];
            var (outer, first, last) = (pieces[i], pieces[i].start, pieces[i].end);
            for (var k = i + 1; k < pieces.Count && pieces[k].start < outer.end; k++)
            {
                var inner = pieces[k];
                if (!inner.IsStyle || inner.start == inner.end || MarkersOf(k) is not null || ProtectsContent(k)) continue;
                if (inner.start == outer.start && inner.end < outer.end && IsLetterBefore(outer.start)) first = Math.Max(first, inner.end);
                if (inner.end == outer.end && inner.start > outer.start && IsLetterBehind(outer.end)) last = Math.Min(last, inner.start);
            }
            return [Math.Max(first, last), Math.Min(first, last)];
        }

        /// <summary>Whether a letter stands right beside markers there, and no end or start of a tag between them.</summary>
        bool IsLetterBefore(int place) => place > 0 && MarkdownWrapRule.IsOfWord(CharAt(place - 1)) && !TagEdges.Contains(~place);
        bool IsLetterBehind(int place) => place < count && MarkdownWrapRule.IsOfWord(CharAt(place)) && !TagEdges.Contains(place);

        /// <summary>The places where tags begin, and the bits of those where they end, negated.</summary>
        HashSet<int> TagEdges
        {
            get
            {
                if (tagEdges is not null) return tagEdges;
                tagEdges = [];
                for (var i = 0; i < pieces.Count; i++)
                    if (pieces[i].IsStyle && pieces[i].start < pieces[i].end && MarkersOf(i) is null) tagEdges.UnionWith([pieces[i].start, ~pieces[i].end]);
                return tagEdges;
            }
        }

        /// <summary>Between a tag and a letter, "~~" is text: who writes on behind a bold word that is struck out would see its last letter unstruck.</summary>
        void PutMarkersInside()
        {
            for (var i = 1; i < pieces.Count; i++)
            {
                var (outer, inner) = (pieces[i - 1], pieces[i]);
                if ((outer.start, outer.end) != (inner.start, inner.end) || outer.start == outer.end || !inner.IsStyle || ProtectsContent(i)) continue;
                if (MarkersOf(i - 1) is null || MarkersOf(i) is not null) continue;
                if (IsLetterBehind(outer.end) || IsLetterBefore(outer.start)) (pieces[i - 1], pieces[i]) = (inner, outer);
            }
        }

        bool IsBesideSpace(int place) => place == 0 || place == count || char.IsWhiteSpace(CharAt(place - 1)) || char.IsWhiteSpace(CharAt(place));

        char CharAt(int place) => text[IndexOf(place)];

        int IndexOf(int place)
        {
            if (text.Length == count) return place;
            if (charIndexes is null)
            {
                charIndexes = new int[count + 1];
                for (var i = 0; i < count; i++) charIndexes[i + 1] = charIndexes[i] + Utf16.SizeAt(text, charIndexes[i]);
            }
            return charIndexes[place];
        }

        /// <summary>
        /// Code and links in Markdown, in which all is text, go around things. A link ends with its line as well: it goes around line breaks, and around brackets
        /// without a partner.
        /// </summary>
        void AddTextOnly(SourceAnnotation style, ReadOnlySpan<SourceAnnotation> annotations)
        {
            var isLink = (style.sourceRule ?? style.rule) is MarkdownLinkParseRule;
            var (gaps, brackets, part) = (new List<(int Start, int End)>(), new Stack<(int Start, int Part)>(), 0);
            breakers ??= FindBreakers(annotations);
            for (var i = breakers.BinarySearch((style.start, 0, '\0')) is var found && found < 0 ? ~found : found; i < breakers.Count && breakers[i].Start < style.end; i++)
            {
                var (start, end, c) = breakers[i];
                // No pair of brackets goes on in the next part of the link.
                if (c is not ('[' or ']')) part++;
                if (c == '<' || !isLink && c != '\0') continue;
                if (c == '[') brackets.Push((start, part));
                else if (c != ']' || !brackets.TryPop(out var open)) gaps.Add((start, end));
                else if (open.Part != part) gaps.AddRange([(open.Start, open.Start + 1), (start, end)]);
            }
            foreach (var (place, _) in brackets) gaps.Add((place, place + 1));
            gaps.Sort();
            foreach (var (start, end) in gaps)
            {
                if (style.start < start) pieces.Add(style with { end = start });
                style.start = Math.Max(style.start, end);
            }
            if (style.start < style.end || gaps.Count == 0) pieces.Add(style);
        }

        List<(int Start, int End, char Char)> FindBreakers(ReadOnlySpan<SourceAnnotation> annotations)
        {
            var found = new List<(int, int, char)>();
            for (int i = 0, place = 0; i < text.Length; i += Utf16.SizeAt(text, i), place++)
                if (text[i] is '\n' or '[' or ']') found.Add((place, place + 1, text[i]));
            // What begins a line would be text behind the end of code.
            foreach (ref readonly var one in annotations)
                if (one.IsThing) found.Add((one.start, one.end, '\0'));
                else if (one.BeginsLine && one.start > 0) found.Add((one.start - 1, one.start, '\0'));
                else if (one.IsStyle) found.AddRange([(one.start, one.start, '<'), (one.end, one.end, '<')]);
            found.Sort();
            return found;
        }

        public Projection Write()
        {
            while (true)
            {
                if (isEscapeOpen && HasMarkupHere()) output.Append(tableDepth > 0 ? TabularParseRule.Backslash[1..] : escape.ToString());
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
                if (isPlain || isRowEnd) output.Append(isPlain ? replacement?.replacement : TabularParseRule.Backslash);
                else if (replacement is { } piece) WriteAtomic(piece);
                Advance(replacement?.end ?? NextBoundary(), writesText: replacement is null);
            }
        }

        void WriteAtomic(in SourceAnnotation piece)
        {
            // A last row with nothing in it would be none.
            if (rowEnd == output.Length && piece.TableMarkup?.StartsWith(@"\end{", StringComparison.Ordinal) == true) output.Append(TabularParseRule.Nothing);
            // Before a digit, a dollar is that of a price.
            var isBeforeDigit = piece is { sourceRule: MathParseRule, prefix: ['$', not '$', ..] } && piece.end < count && char.IsDigit(CharAt(piece.end));
            // The spaces before a block are text unless they begin the line of the markup, too.
            var isIndented = styleEdge == output.Length && piece.IsOfBlock && (position == 0 || UnicodeData.IsMandatoryBreakChar(CharAt(position - 1)));
            output.Append(isBeforeDigit ? $@"\({piece.prefix![1..^1]}\)" : isIndented ? piece.prefix!.TrimStart(' ', '\t') : piece.prefix);
            if (piece is { IsObject: true, IsOfBlock: true }) formulaEnd = output.Length;
            if (TableEdits.EndsRow(piece)) rowEnd = output.Length;
            if (tableDepth == 0 && piece.TableMarkup?.StartsWith(@"\end{", StringComparison.Ordinal) == true) tableEnd = output.Length;
            if ((piece.sourceRule ?? piece.rule) is TabularParseRule or LatexTextRule && LatexSyntax.EndsInCommand(piece.prefix)) command = (piece, output.Length);
            if (!TableEdits.BeginsCell(piece, isInTable: tableDepth > 0)) return;
            cellStart = output.Length;
            if (!piece.prefix.AsSpan().TrimEnd().EndsWith('&') && !piece.prefix!.EndsWith('}')) rowStart = output.Length;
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
                if (piece.TableMarkup is { } markup) tableDepth += TabularParseRule.DepthChange(markup);
                if (piece.end <= position || piece.BeginsLine) continue;
                if (piece.IsAtomic) replacement = piece.start == position ? piece : replacement;
                else if (!string.IsNullOrEmpty(piece.suffix)) wanted.Insert(ProtectsContent(nextPiece) ? wanted.Count : wanted.Count(i => !ProtectsContent(i)), nextPiece);
            }
            if (spaceEnd == output.Length && pieces.FindIndex(first, nextPiece - first, static piece => TableEdits.EndsCell(piece)) >= 0) output.Append(TabularParseRule.Nothing);
            // A style that begins in a table doesn't begin before it.
            for (var i = first; i < nextPiece; i++)
                if (pieces[i].IsAtomic && IsEmpty(i)) WriteAtomic(pieces[i]);
            // The longer ones come first: markup that has no end, then markup that has no content. In a link or in code, that would be text.
            if (open is [.., var innermost] && ProtectsContent(innermost)) first = nextPiece;
            for (var i = first; i < nextPiece; i++)
                if (pieces[i] is { BeginsLine: false, IsAtomic: false } && (IsEmpty(i) || pieces[i].suffix == "")) output.Append(pieces[i].prefix);
            for (var i = nextPiece - 1; i >= first; i--)
                if (IsEmpty(i)) output.Append(pieces[i].suffix);
            TransitionStack();
            if (replacement is null && charIndex < text.Length
                && (text[charIndex] is ' ' or '\t' && cellStart == output.Length || text[charIndex] is '[' or '*' && rowStart == output.Length))
                output.Append(TabularParseRule.Nothing);
            // Right behind a table, spaces and a comment are no text, but on the next line they are. Who types a table types a space between that and the words behind it.
            if (replacement is null && tableEnd == output.Length && output[^1] != '\n' && charIndex < text.Length
                && (text[charIndex] is '%' || includesStyles && text[charIndex] is ' ' or '\t')) output.Append('\n');
            // Of the backslashes behind a displayed formula, the first two belong to it.
            if (formulaEnd == output.Length && tableDepth == 0 && replacement?.IsThing != true && text.AsSpan(charIndex).TrimStart(" \t") is ['\\', ..]) output.Append(@"\\");
            if (command.End == output.Length) EndCommand(replacement is { } thing ? thing.prefix : text.AsSpan(charIndex));
            return replacement;

            bool IsEmpty(int i) => pieces[i].start == pieces[i].end;
        }

        /// <summary>
        /// A letter behind a command would belong to its name, and a character that has one, as \ldots, takes a space along. Behind a line break in a cell, a space is text.
        /// </summary>
        void EndCommand(ReadOnlySpan<char> next)
        {
            var isBreak = command.Markup.replacement == "\u2028";
            var isCharacter = !command.Markup.IsOfTable && !isBreak;
            if (next is not [var c, ..] || !LatexSyntax.IsLetter(c) && !(isCharacter && c is ' ' or '\t')) return;
            output.Append(isCharacter || command.Markup.IsOfTable && isBreak ? TabularParseRule.Nothing : " ");
        }

        bool BeginsStyleHere()
        {
            for (var i = nextPiece; i < pieces.Count && pieces[i].start <= position; i++)
                if (pieces[i] is { BeginsLine: false, IsAtomic: false } piece && piece.end > position && !string.IsNullOrEmpty(piece.suffix) && !ProtectsContent(i)) return true;
            return false;
        }

        void TransitionStack(bool opensInnermost = true)
        {
            // Nor can one of those that protect their content stand in another: a link within a link parts that one, and needs no code in it.
            var wanted = this.wanted;
            if (wanted.Count > 1 && ProtectsContent(wanted[^2]))
            {
                var innermost = wanted.FindLastIndex(i => ProtectsContent(i) && pieces[i].IsStyle);
                wanted = [.. wanted.Where(i => !ProtectsContent(i)), wanted[innermost < 0 ? ^1 : innermost]];
            }
            var shared = 0;
            while (shared < open.Count && shared < wanted.Count && open[shared] == wanted[shared]) shared++;
            for (; open.Count > shared; open.RemoveAt(open.Count - 1))
            {
                KeepFromRowEnd(pieces[open[^1]].suffix);
                NoteMarker(open[^1], isOpening: false);
                styleEdge = output.Append(pieces[open[^1]].suffix).Length;
            }
            while (open.Count < wanted.Count && (opensInnermost || !ProtectsContent(wanted[open.Count])))
            {
                open.Add(wanted[open.Count]);
                KeepFromRowEnd(pieces[open[^1]].prefix);
                NoteMarker(open[^1], isOpening: true);
                styleEdge = output.Append(pieces[open[^1]].prefix).Length;
            }
        }

        /// <summary>A star right behind the end of a table's row would belong to that.</summary>
        void KeepFromRowEnd(string? markup)
        {
            if (tableDepth > 0 && markup is ['*', ..] && output is { Length: > 1 } && output[^1] == '\\' && output[^2] == '\\') output.Append(' ');
        }

        void NoteMarker(int piece, bool isOpening)
        {
            if (Markers is not null && MarkersOf(piece) is { } rule) Markers.Add((pieces[piece], rule, position, charIndex, output.Length, isOpening));
        }

        MarkdownWrapRule? MarkersOf(int piece) =>
            CompositeParseRule.FindLeaf<MarkdownWrapRule>(pieces[piece].sourceRule ?? pieces[piece].rule) is { } rule && rule.Marker == pieces[piece].prefix ? rule : null;

        /// <summary>Such markup is always the innermost.</summary>
        bool ProtectsContent(int piece) => pieces[piece].ProtectsContent;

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
            var (from, length) = (charIndex, output.Length);
            isEscapeOpen = false;
            while (position < to)
            {
                isEscapeOpen = writesText && !isEscapeOpen && text[charIndex] == escape;
                charIndex += Utf16.SizeAt(text, charIndex);
                position++;
                if (before.Length > 0) before[position] = insertion[position] = after[position] = length + (writesText ? charIndex - from : 0);
            }
            if (!writesText) return;
            output.Append(text, from, charIndex - from);
            if (tableDepth > 0 && from < charIndex && text[charIndex - 1] is ' ' or '\t') spaceEnd = output.Length;
        }

        void Mark(int[] map)
        {
            if (map.Length > 0) map[position] = output.Length;
        }
    }
}
