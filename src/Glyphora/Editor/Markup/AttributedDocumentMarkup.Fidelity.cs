using System.Buffers;
using System.Runtime.InteropServices;

namespace Halvane;

// Markup has to read back as the text that is seen. Two things are in its way: loose characters that were harmless where they were typed, until
// markup was written around them; and markers such as "~~", which take effect only beside certain characters.
static partial class AttributedDocumentMarkup
{
    /// <summary>A marker that wouldn't be read, and the code points that the style has to leave for that.</summary>
    public readonly record struct DeadMarker(SourceAnnotation Style, int Start, int End);

    /// <summary>What to write: the annotations, and an escape for each loose character if one of them would come to mean something.</summary>
    /// <param name="parser">Reads the markup.</param>
    /// <param name="text">The text as it is shown.</param>
    /// <param name="annotations">Its annotations.</param>
    /// <param name="escape">The character that makes markup text, if there is one.</param>
    /// <param name="openTags">Tags that may last to the end of the text. An editor shows others as text, but a label would take them for markup.</param>
    public static ReadOnlySpan<SourceAnnotation> WithNeededEscapes(
        AttributeParser? parser, string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape, string? openTags)
    {
        if (parser is null) return annotations;
        annotations = WithoutIdleEscapes(parser, annotations);
        annotations = WithoutFalseFormulas(parser, text, annotations, escape, openTags);
        var written = WithEscapes(parser, text, annotations, escape, openTags);
        if (written.Length > annotations.Length) written = WithoutFalseFormulas(parser, text, written, escape, openTags);
        var all = WithoutFalseStarts(parser, text, written, escape);
        // What is no address any more doesn't protect the markers in it.
        return all.Length == written.Length ? written : WithEscapes(parser, text, all, escape, openTags);
    }

    /// <summary>A backslash at the end would make text of the tag that a program writes behind it.</summary>
    public static ReadOnlySpan<SourceAnnotation> WithWholeEnd(AttributeParser? parser, string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape)
    {
        if (escape is not { } last || !text.EndsWith(last)) return annotations;
        var (ends, place) = (new List<SourceAnnotation>(), Utf16.CountCodepoints(text));
        for (var i = text.Length - 1; i >= 0 && text[i] == last; i--) ends.Add(EscapedEscape(parser, --place, last));
        var covered = new CoveredRanges(annotations, static one => !one.IsStyle || one.ProtectsContent);
        ends.Reverse();
        ends.RemoveAll(end => covered.Contain(end.start));
        return ends.Count == 0 ? annotations : Merge(ends, annotations);
    }

    /// <summary>The full stop of "1. " needs one only as long as the digit is there: such escapes are found anew.</summary>
    static ReadOnlySpan<SourceAnnotation> WithoutIdleEscapes(AttributeParser parser, ReadOnlySpan<SourceAnnotation> annotations)
    {
        if (parser.LiteralEscapeRule() is not BackslashEscapeRule { OnlyBeforeMarkup: true }) return annotations;
        var kept = annotations.FindAll((in one) => one is not { IsAtomic: true, rule: BackslashEscapeRule } || IsOwnEscape(parser, one));
        return kept.Count == annotations.Length ? annotations : CollectionsMarshal.AsSpan(kept);
    }

    /// <summary>"\[" is a bracket until a formula ends somewhere behind it. Then it is written as the bracket alone.</summary>
    static ReadOnlySpan<SourceAnnotation> WithoutFalseFormulas(
        AttributeParser parser, string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape, string? openTags)
    {
        var kept = annotations.FindAll(static (in one) => one is not { IsAtomic: true, rule.ProvidesLiteralEscape: true, replacement: "[" or "(" });
        var read = annotations;
        return kept.Count == annotations.Length || ReadsBack(parser, text, ref read, escape, openTags) ? annotations : CollectionsMarshal.AsSpan(kept);
    }

    static ReadOnlySpan<SourceAnnotation> WithEscapes(
        AttributeParser parser, string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape, string? openTags)
    {
        var written = new List<SourceAnnotation>();
        AddLiteralAnnotations(parser, text, written);
        if (escape is { } prefix && FindAddresses(parser, text, annotations) is { Count: > 0 } addresses)
        {
            var found = addresses.Count;
            var whole = WithWholeAddresses(parser, text, annotations, addresses, prefix);
            if (addresses.Count < found) whole = WithoutFalseStarts(parser, text, whole, escape);
            if (ReadsBack(parser, text, ref whole, escape, openTags)) return whole;
            var bare = RangesOf(addresses);
            var outside = written.FindAll(one => !bare.Contain(one.start));
            RemoveCovered(parser, outside, whole);
            whole = Merge(outside, whole);
            if (ReadsBack(parser, text, ref whole, escape, openTags)) return whole;
        }
        RemoveCovered(parser, written, annotations);
        return written.Count == 0 || ReadsBack(parser, text, ref annotations, escape, openTags) ? annotations : Merge(written, annotations);
    }

    static ReadOnlySpan<SourceAnnotation> Merge(List<SourceAnnotation> added, ReadOnlySpan<SourceAnnotation> annotations)
    {
        added.AddRange(annotations);
        added.Sort(SourceAnnotation.CompareAnnotations);
        return CollectionsMarshal.AsSpan(added);
    }

    /// <summary>An address or a name right behind a letter is none, but would become one behind markup that is written between them.</summary>
    static ReadOnlySpan<SourceAnnotation> WithoutFalseStarts(AttributeParser parser, string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape)
    {
        if (escape is null || annotations.IsEmpty || !parser.HasDerivedRules) return annotations;
        var (edges, escapes) = (new HashSet<int>(), new List<SourceAnnotation>());
        foreach (ref readonly var annotation in annotations)
        {
            edges.Add(annotation.start);
            edges.Add(annotation.end);
        }
        for (int i = 0, position = 0; i < text.Length; i += Utf16.SizeAt(text, i), position++)
            if (edges.Contains(position) && parser.FindFalseStart(text, i) is >= 0 and var sign && !Enumerable.Range(position + 1, sign - i).Any(edges.Contains))
                escapes.Add(Escaped(position + sign - i, text[sign], escape.Value));
        return escapes.Count == 0 ? annotations : Merge(escapes, annotations);
    }

    static readonly SearchValues<char> addressStarts = SearchValues.Create(new RawUrlParseRule().ScanTriggers);

    /// <summary>An address in the text, with what makes it a link; null in the name of another one.</summary>
    /// <param name="IsClear">
    /// It can stand there bare. With an ampersand in it, it would end a table's cell, and it would take a formula right behind it for a part of itself.
    /// </param>
    readonly record struct Address(int Start, int End, int CharStart, string Url, BaseModifier? Link, bool IsClear);

    /// <summary>Finds the bare addresses that are links as they stand there, or would be if they were in no link.</summary>
    static List<Address> FindAddresses(AttributeParser parser, string text, ReadOnlySpan<SourceAnnotation> annotations)
    {
        var found = new List<Address>();
        if (parser.AddressModifier is not { } link) return found;
        var links = new CoveredRanges(annotations, other => other.IsStyle && other.modifier.MatchesStyle(link));
        var formulas = new CoveredRanges(annotations, static other => other is { IsAtomic: true, sourceRule: MathParseRule, prefix: "" or ['$', ..] });
        var tables = (TableMap?)null;
        var escapes = new CoveredRanges(annotations, other => other is { IsAtomic: true, rule.ProvidesLiteralEscape: true } && !IsOwnEscape(parser, other));
        var plain = WithoutProtected(text, annotations);
        var (rule, ranges, position) = (new RawUrlParseRule(), new PooledList<ParsedRange>(1), 0);
        for (var (i, last) = (0, 0); i < text.Length && text.AsSpan(i).IndexOfAny(addressStarts) is >= 0 and var distance;)
        {
            i += distance;
            ranges.Clear();
            if (rule.TryMatch(text, i, ranges) == i || RawUrlParseRule.MatchUrl(plain, i, out var url) is var end && url is null)
            {
                i++;
                continue;
            }
            position += Utf16.CountCodepoints(text.AsSpan(last..i));
            var start = position;
            position += Utf16.CountCodepoints(text.AsSpan(i..end));
            var isClear = !formulas.Contain(position) && !(url.Contains('&') && (tables ??= new(annotations)).FindCellAt(start) is { IsTable: true });
            if (!escapes.Overlap(start, position)) found.Add(new(start, position, i, url, links.Overlap(start, position) ? null : link, isClear));
            (last, i) = (end, end);
        }
        ranges.Return();
        return found;
    }

    /// <summary>The text with objects in place of what is no plain text, as code: an address ends before it.</summary>
    static ReadOnlySpan<char> WithoutProtected(string text, ReadOnlySpan<SourceAnnotation> annotations)
    {
        var (plain, i, position) = ((char[]?)null, 0, 0);
        foreach (ref readonly var one in annotations)
        {
            if (one.IsStyle || one.end <= position || one.rule?.ProvidesLiteralEscape == true) continue;
            plain ??= text.ToCharArray();
            for (; position < one.end; i += Utf16.SizeAt(text, i), position++)
                if (position >= one.start) plain[i] = (char)UnicodeData.ObjectReplacementCharacter;
        }
        return plain ?? text.AsSpan();
    }

    static CoveredRanges RangesOf(List<Address> addresses) => new(addresses.ConvertAll(static address => (address.Start, address.End)));

    /// <summary>An escape that an editor writes by itself, before a character of markup.</summary>
    public static bool IsOwnEscape(AttributeParser? parser, in SourceAnnotation annotation) => parser is not null
        && annotation is { IsAtomic: true, rule.ProvidesLiteralEscape: true, replacement: [var c] } && c < parser.LiteralEscapeTable.Length && parser.LiteralEscapeTable[c];

    /// <summary>
    /// An address ends at an escape, and takes markers for a part of itself. So it has no escapes; and where a style begins or ends in it, it is written as
    /// a link with a name, or else as text. Only those that stay bare are left in the list.
    /// </summary>
    static ReadOnlySpan<SourceAnnotation> WithWholeAddresses(
        AttributeParser parser, string text, ReadOnlySpan<SourceAnnotation> annotations, List<Address> addresses, char escape)
    {
        var (written, parted, edges) = (new List<SourceAnnotation>(), new List<Address>(), new List<(int, int)>());
        var bare = RangesOf(addresses.FindAll(static address => address.IsClear));
        foreach (ref readonly var annotation in annotations)
        {
            if (IsOwnEscape(parser, annotation) && bare.Contain(annotation.start)) continue;
            written.Add(annotation);
            if (MarkerOf(annotation) is not null) edges.Add((annotation.start, annotation.end + 1));
            else if (annotation.IsStyle) edges.AddRange([(annotation.start, annotation.start + 1), (annotation.end, annotation.end + 1)]);
        }
        var styled = new CoveredRanges(edges);
        foreach (var address in addresses)
        {
            if (!styled.Overlap(address.Start + 1, address.End + 1) && address.IsClear) continue;
            var styles = written.FindAll(style => style.IsStyle && IsParted(address, style));
            if (styles.Count == 0 && address.IsClear) continue;
            if (address.Link is { } shown && parser.FindWrapRule(shown) is (var rule, var link))
            {
                // A style that reaches beyond the link goes around a piece of it: its markers may have no place right behind.
                SortedSet<int> places = [address.Start, address.End];
                foreach (var style in styles)
                    if (style.start < address.Start) places.Add(Math.Min(style.end, address.End));
                    else if (style.end > address.End) places.Add(style.start);
                foreach (var (start, end) in places.Zip(places.Skip(1)))
                    written.Add(new() { start = start, end = end, modifier = link, rule = rule, sourceRule = rule, parameter = LinkModifier.Escape(address.Url) });
            }
            // With markup in «https», there is no address any more.
            var sign = address.Start + text.AsSpan(address.CharStart).IndexOfAny(':', '.');
            if (!styles.Exists(style => address.Start < style.start && style.start <= sign || address.Start < style.end && style.end <= sign))
                written.Add(Escaped(sign, text[address.CharStart + sign - address.Start], escape));
            parted.Add(address);
        }
        addresses.RemoveAll(parted.Contains);
        written.Sort(SourceAnnotation.CompareAnnotations);
        return CollectionsMarshal.AsSpan(written);

        static bool IsParted(in Address address, in SourceAnnotation style) => address.Start < style.end && style.end < address.End
            || address.Start < style.start && (style.start < address.End || style.start == address.End && MarkerOf(style) is not null)
            // The first marker in the address would end the style.
            || style.start <= address.Start && address.End <= style.end && MarkerOf(style) is { } marker && address.Url.Contains(marker);

        static string? MarkerOf(in SourceAnnotation style) =>
            style.IsStyle && (style.sourceRule ?? style.rule) is MarkdownWrapRule { Marker: { Length: > 0 } marker } ? marker : null;
    }

    static readonly BackslashEscapeRule escapeRule = new();

    /// <summary>A character that is to be text.</summary>
    static SourceAnnotation Escaped(int position, char c, char escape) => SourceAnnotation.Replacing(position, position + 1, escapeRule, $"{escape}{c}", c.ToString());

    /// <summary>A backslash that is to be text: LaTeX has a name for it.</summary>
    static SourceAnnotation EscapedEscape(AttributeParser? parser, int position, char escape) =>
        Escaped(position, escape, escape) is var own && parser is null ? own : own with { prefix = parser.GetLiteralEscape(escape).Escaped };

    /// <summary>Adds escapes for all that would be markup, were it not in a style that protects it.</summary>
    public static void AddProtectedLiterals(AttributeParser? parser, string text, List<SourceAnnotation> annotations)
    {
        if (!annotations.Exists(IsProtecting)) return;
        var (escapes, styles) = (new List<SourceAnnotation>(), new CoveredRanges(CollectionsMarshal.AsSpan(annotations), IsProtecting));
        AddLiteralAnnotations(parser, text, escapes);
        RemoveCovered(parser, escapes, CollectionsMarshal.AsSpan(annotations));
        annotations.AddRange(escapes.FindAll(one => styles.Contain(one.start)));

        static bool IsProtecting(SourceAnnotation one) => one is { IsStyle: true, ProtectsContent: true };
    }

    /// <summary>Has each character that could begin markup written with an escape.</summary>
    /// <param name="parser">Knows the markup.</param>
    /// <param name="text">The text.</param>
    /// <param name="annotations">Get the escapes.</param>
    /// <param name="isWithinLine">Something stands before the text in its line.</param>
    public static void AddLiteralAnnotations(AttributeParser? parser, string text, List<SourceAnnotation> annotations, bool isWithinLine = false)
    {
        if (parser?.LiteralEscapeRule() is not { } rule) return;
        var table = parser.LiteralEscapeTable;
        var triggers = parser.NonAsciiLiteralEscapeTriggers;
        var hasNumbers = parser.MarkupTriggers?.Contains('1') != false;
        for (int i = 0, position = 0; i < text.Length; i += Utf16.SizeAt(text, i), position++)
        {
            var c = text[i];
            var isMarkup = c < table.Length ? table[c] : c == rule.EscapePrefix || rule.IsEscapable(c) && triggers?.Contains(c) != false;
            // A digit has no escape: what makes "1. " a list item is the character behind it.
            isMarkup |= hasNumbers && c is '.' or ')' && MarkdownListParseRule.EndsMarker(text, i) && rule.IsEscapable(c);
            if (!isMarkup || char.IsSurrogate(c) || !BeginsAnyMarkup(c, i)) continue;
            var (plain, escaped) = parser.GetLiteralEscape(c);
            annotations.Add(SourceAnnotation.Replacing(position, position + 1, rule, escaped, plain));
        }

        bool BeginsAnyMarkup(char c, int i)
        {
            var isOfNumber = c is '.' or ')' && !(c < parser.LiteralEscapeTable.Length && parser.LiteralEscapeTable[c]);
            if (!isOfNumber && !parser.BeginsOnlyLines(c)) return true;
            return (isOfNumber || MarkdownListParseRule.IsBullet(text, i)) && !(isWithinLine && text.AsSpan(0, i).IndexOfAny('\n', '\u2028', '\u2029') < 0);
        }
    }

    /// <summary>Finds the markers of a document that would stay text.</summary>
    public static List<DeadMarker> FindDeadMarkers(string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape)
    {
        var dead = new List<DeadMarker>();
        var exporter = new Exporter(text, annotations, escape, includesStyles: true, mapsPlaces: false) { Markers = [] };
        var source = exporter.Write().Source;
        var markers = exporter.Markers;
        for (var i = 0; i < markers.Count; i++)
        {
            var (style, rule, position, charIndex, place, isOpening) = markers[i];
            if (FindLineEnd(i) is { } end)
            {
                dead.Add(new(style, end, end + 1));
                continue;
            }
            // Between two of them may be nothing but a line end that is there without being written.
            var isPairEmpty = isOpening && i + 1 < markers.Count && !markers[i + 1].IsOpening && markers[i + 1].Place == place + rule.Marker!.Length;
            if (!isPairEmpty && rule.TakesEffect(source, place, isOpening) && !IsMisread(i)) continue;
            var count = isOpening ? CountAlike(text, charIndex, +1) : CountAlike(text, charIndex, -1);
            dead.Add(isOpening ? new(style, position, position + count) : new(style, position - count, position));
        }
        return dead;

        // Behind "-", the end of italic text and the start of bold text are "***", and the bold text would begin with the first two of them.
        bool IsMisread(int i) => i + 1 < markers.Count && markers[i] is { IsOpening: false, Place: var place, Rule.Marker: { } end }
            && markers[i + 1] is { IsOpening: true, Rule: var next } && markers[i + 1].Place == place + end.Length
            && next.Marker!.StartsWith(end, StringComparison.Ordinal) && next.TakesEffect(source, place, isOpening: true);

        // From within a word, a style reaches no further than its line: there the rest of it begins, with markers of its own.
        int? FindLineEnd(int i)
        {
            var (_, rule, position, charIndex, place, isOpening) = markers[i];
            if (!rule.IsInWord(source, place)) return null;
            var k = isOpening ? markers.FindIndex(i + 1, other => other.Rule == rule) : markers.FindLastIndex(i - 1, other => other.Rule == rule);
            var (first, last) = (Math.Min(charIndex, markers[k].CharIndex), Math.Max(charIndex, markers[k].CharIndex));
            var content = text.AsSpan(first..last);
            if (!content.Contains('\u2029') && !source.AsSpan(Math.Min(place, markers[k].Place)..Math.Max(place, markers[k].Place)).Contains('\n')) return null;
            var end = isOpening ? content.IndexOfAny('\n', '\u2029') : content.LastIndexOfAny('\n', '\u2029');
            if (end < 0) return null;
            return isOpening ? position + Utf16.CountCodepoints(content[..end]) : position - Utf16.CountCodepoints(content[end..]);
        }
    }

    /// <summary>From a place on, so many characters are white space, or so many are punctuation; at least one.</summary>
    static int CountAlike(string text, int charIndex, int step)
    {
        var (count, i) = (0, step > 0 ? charIndex : charIndex - 1);
        var isSpace = char.IsWhiteSpace(text[i]);
        while ((uint)i < (uint)text.Length && (isSpace ? char.IsWhiteSpace(text[i]) : char.IsPunctuation(text[i]) || char.IsSymbol(text[i])))
            (count, i) = (count + 1, i + step);
        return Math.Max(1, count);
    }

    /// <summary>Escapes, and the content of markup that protects it, are safe already.</summary>
    static void RemoveCovered(AttributeParser? parser, List<SourceAnnotation> escapes, ReadOnlySpan<SourceAnnotation> annotations)
    {
        var covered = new CoveredRanges(annotations, static annotation => !annotation.IsStyle);
        escapes.RemoveAll(escape => covered.Contain(escape.start));
        if (!escapes.Exists(IsOfNumber)) return;

        // With markup between them, the digit and the full stop of "1. " are no marker.
        var edges = new HashSet<int>();
        foreach (ref readonly var annotation in annotations) edges.UnionWith([annotation.start, annotation.end]);
        escapes.RemoveAll(escape => IsOfNumber(escape) && edges.Contains(escape.start));

        bool IsOfNumber(SourceAnnotation escape) => escape.replacement is "." or ")" && !IsOwnEscape(parser, escape);
    }

    /// <summary>Whether an editor would read what it shows. The tags that are text only for an editor get their escapes.</summary>
    static bool ReadsBack(AttributeParser parser, string text, ref ReadOnlySpan<SourceAnnotation> annotations, char? escape, string? openTags)
    {
        var exporter = new Exporter(text, annotations, escape, includesStyles: true, mapsPlaces: false);
        var (read, importer) = (new List<SourceAnnotation>(), new Importer(parser, exporter.Write().Source, mapsPlaces: false));
        if (importer.Read(read) != text) return false;
        read.Sort(SourceAnnotation.CompareAnnotations);
        var (shown, saved) = (Coverage(exporter.Pieces), Coverage(CollectionsMarshal.AsSpan(read)));
        if (shown.Count != saved.Count || !shown.All(pair => saved.TryGetValue(pair.Key, out var ranges) && ranges.SequenceEqual(pair.Value))) return false;

        var typed = importer.OpenTags.FindAll(tag => openTags?.Contains(tag.Markup) != true && parser.LiteralEscapeRule()?.IsEscapable(tag.Markup[0]) == true);
        if (typed.Count == 0 || escape is null) return true;
        var escaped = Merge(typed.ConvertAll(tag => Escaped(tag.Place, tag.Markup[0], escape.Value)), annotations);
        // In a tag that is text, a value may be markup itself.
        if (typed.Exists(static tag => tag.Markup.Contains('=')) && !ReadsBack(parser, text, ref escaped, escape, openTags)) return false;
        annotations = escaped;
        return true;
    }

    /// <summary>Where each modifier has an effect, whatever pieces of markup bring that about.</summary>
    static Dictionary<BaseModifier, List<(int Start, int End)>> Coverage(ReadOnlySpan<SourceAnnotation> sorted)
    {
        var coverage = new Dictionary<BaseModifier, List<(int Start, int End)>>();
        foreach (ref readonly var style in sorted)
        {
            if (style is not { IsStyle: true, modifier: { } modifier } || style.start >= style.end) continue;
            if (!coverage.TryGetValue(modifier, out var ranges)) coverage[modifier] = ranges = [];
            if (ranges.Count > 0 && ranges[^1] is var last && last.End >= style.start) ranges[^1] = (last.Start, Math.Max(last.End, style.end));
            else ranges.Add((style.start, style.end));
        }
        return coverage;
    }
}
