using System.Runtime.InteropServices;

namespace Halvane;

// Markup has to read back as the text that is seen. Two things are in its way: loose characters that were harmless where they were typed, until
// markup was written around them; and markers such as "~~", which take effect only beside certain characters.
static partial class AttributedDocumentMarkup
{
    /// <summary>A marker that wouldn't be read, and the code points that the style has to leave for that.</summary>
    public readonly record struct DeadMarker(SourceAnnotation Style, int Start, int End);

    /// <summary>What to write: the annotations, and an escape for each loose character if one of them would come to mean something.</summary>
    public static ReadOnlySpan<SourceAnnotation> WithNeededEscapes(
        AttributeParser? parser, string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape)
    {
        if (parser is null) return annotations;
        var written = new List<SourceAnnotation>();
        AddLiteralAnnotations(parser, text, written);
        RemoveCovered(written, annotations);
        if (written.Count == 0 || ReadsBack(parser, text, annotations, escape)) return annotations;
        written.AddRange(annotations);
        written.Sort(SourceAnnotation.CompareAnnotations);
        return CollectionsMarshal.AsSpan(written);
    }

    /// <summary>Has each character that could begin markup written with an escape.</summary>
    public static void AddLiteralAnnotations(AttributeParser? parser, string text, List<SourceAnnotation> annotations)
    {
        if (parser?.LiteralEscapeRule() is not { } rule) return;
        var table = parser.LiteralEscapeTable;
        var triggers = parser.NonAsciiLiteralEscapeTriggers;
        for (int i = 0, position = 0; i < text.Length; i += Utf16.SizeAt(text, i), position++)
        {
            var c = text[i];
            var isMarkup = c < table.Length ? table[c] : c == rule.EscapePrefix || rule.IsEscapable(c) && triggers?.Contains(c) != false;
            if (!isMarkup || char.IsSurrogate(c)) continue;
            var (plain, escaped) = parser.GetLiteralEscape(c);
            annotations.Add(new()
            {
                start = position, end = position + 1, kind = SourceAnnotationKind.Replacement,
                rule = rule, sourceRule = rule, prefix = escaped, suffix = "", replacement = plain,
            });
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
    static void RemoveCovered(List<SourceAnnotation> escapes, ReadOnlySpan<SourceAnnotation> annotations)
    {
        var covered = new List<SourceAnnotation>();
        foreach (ref readonly var annotation in annotations)
            if (!annotation.IsStyle && annotation.start < annotation.end) covered.Add(annotation);
        if (covered.Count == 0) return;
        var (next, end) = (0, 0);
        escapes.RemoveAll(escape =>
        {
            for (; next < covered.Count && covered[next].start <= escape.start; next++) end = Math.Max(end, covered[next].end);
            return escape.start < end;
        });
    }

    static bool ReadsBack(AttributeParser parser, string text, ReadOnlySpan<SourceAnnotation> annotations, char? escape)
    {
        var read = new List<SourceAnnotation>();
        if (Import(parser, Export(text, annotations, escape), read) != text) return false;
        read.Sort(SourceAnnotation.CompareAnnotations);
        var (shown, saved) = (Coverage(annotations), Coverage(CollectionsMarshal.AsSpan(read)));
        return shown.Count == saved.Count && shown.All(pair => saved.TryGetValue(pair.Key, out var ranges) && ranges.SequenceEqual(pair.Value));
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
