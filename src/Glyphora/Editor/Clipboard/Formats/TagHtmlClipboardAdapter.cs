using System.Text;

namespace Halvane;

/// <summary>Styled text as a piece of HTML, which is what most programs offer and take.</summary>
public sealed class TagHtmlClipboardAdapter : IClipboardAdapter, IClipboardSpanRenderer
{
    const int LongestCloseTag = 16;
    const char NoBreakSpace = '\u00A0';
    const string Tab = "<span style=\"white-space:pre\">\t</span>";

    public static TagHtmlClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.Html;
    public int Priority => 50;

    public string? SerializeCopy(ClipboardCopyContext context)
    {
        var (text, spans) = (KeepSpaces(context.SelectedPlainText), SourceMarkup.InParts(context.Spans));
        var (output, place, next) = (new StringBuilder(), 0, 0);
        foreach (var table in context.Tables)
        {
            if (!context.IsTable(table)) continue;
            var (start, end, hasLines, _) = table;
            Write(start);
            output.Append(hasLines ? "<table border=\"1\"><tr><td>" : "<table><tr><td>");
            // Behind the end of the last row is another one, of which nothing is selected: a spreadsheet would empty its cells for that.
            if (!context.HasTables && end == text.Length && text[end - 1] == '\n') end--;
            while (text.AsSpan(place..end).IndexOfAny('\t', '\n') is >= 0 and var length)
            {
                Write(place + length);
                output.Append(text[place++] == '\t' ? "</td><td>" : "</td></tr><tr><td>");
            }
            Write(end);
            output.Append("</td></tr></table>");
            // It ends its line.
            if (place < text.Length && text[place] == '\n') place++;
        }
        Write(text.Length);
        return output.Length == 0 ? null : output.ToString();

        void Write(int end)
        {
            if (place == end) return;
            var part = new List<ClipboardSpan>();
            while (next < spans.Count && spans[next].End <= place) next++;
            for (var i = next; i < spans.Count && spans[i].Offset < end; i++)
                if (spans[i].End > place) part.Add(SourceMarkup.Piece(spans[i], Math.Max(spans[i].Offset, place) - place, Math.Min(spans[i].End, end) - place));
            output.Append(SourceMarkup.RenderSpans(text[place..end], part, this));
            place = end;
        }
    }

    public ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context) =>
        string.IsNullOrEmpty(payload) ? null : new HtmlReader(payload, context).Read();

    /// <summary>Makes a value safe between quotes.</summary>
    public static string EscapeHtmlAttribute(string? value) =>
        value?.Replace("&", "&amp;").Replace("\"", "&quot;").Replace("'", "&#39;").Replace("<", "&lt;").Replace(">", "&gt;") ?? "";

    void IClipboardSpanRenderer.Literal(StringBuilder output, ReadOnlySpan<char> text)
    {
        if (text is ['\n', ..] && EndsBlock(output)) text = text[1..];
        output.Append(EscapeHtmlAttribute(text.ToString()).Replace("\n", "<br>").Replace("\t", Tab).Replace(NoBreakSpace.ToString(), "&nbsp;"));
    }

    /// <summary>Behind a quote, or whatever else has lines of its own, another line end would be an empty line.</summary>
    static bool EndsBlock(StringBuilder html)
    {
        var end = html.ToString(Math.Max(0, html.Length - LongestCloseTag), Math.Min(html.Length, LongestCloseTag));
        return end.EndsWith('>') && end.LastIndexOf("</", StringComparison.Ordinal) is >= 0 and var start && HtmlReader.IsBlock(end[(start + 2)..^1]);
    }

    void IClipboardSpanRenderer.Object(StringBuilder output, in ClipboardSpan span)
    {
        var (open, close) = ResolveTags(span);
        output.Append(open).Append(EscapeHtmlAttribute(SourceMarkup.FormulaOf(span))).Append(close);
    }

    void IClipboardSpanRenderer.Styled(StringBuilder output, in ClipboardSpan span, StringBuilder inner)
    {
        var (open, close) = CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule) is null ? ResolveTags(span) : ListTags(span.Parameter);
        output.Append(open).Append(inner).Append(close);
    }

    /// <summary>White space at the ends of lines isn't shown in HTML, nor a second space, whatever tags stand between.</summary>
    static string KeepSpaces(string text)
    {
        var kept = text.ToCharArray();
        for (var i = 0; i < kept.Length; i++)
            if (kept[i] == ' ' && (i == 0 || kept[i - 1] is ' ' or '\n' or '\t' || i + 1 == kept.Length || kept[i + 1] is '\n' or '\t')) kept[i] = NoBreakSpace;
        return new(kept);
    }

    /// <summary>Each item is a list by itself, so that it doesn't matter which of them are copied.</summary>
    static (string Open, string Close) ListTags(string? parameter) => MarkdownListParseRule.NumberOf(parameter) is { } number
        ? ($"<ol start=\"{number}\" style=\"margin:0\"><li>", "</li></ol>") : ("<ul style=\"margin:0\"><li>", "</li></ul>");

    /// <summary>None for a style that HTML has no word for.</summary>
    static (string? Open, string? Close) ResolveTags(in ClipboardSpan span)
    {
        if (ClipboardModifierBindMap.GetSchema(span.Modifier) is not { Html: { } html } schema) return default;
        if (schema.MatchesSourceTagName && !html.Recognizes(span.SourceToken)) return default;
        var (open, close) = (html.OpenTagTemplate, html.CloseTag);
        if (span.SourceToken is { Length: > 0 } token) (open, close) = (open.Replace("{tagName}", token), close.Replace("{tagName}", token));
        if (!html.HasValuePlaceholder) return (open, close);

        var value = html.ToCss is null ? span.Parameter : html.ToCss(span.Parameter);
        return string.IsNullOrEmpty(value) ? default : (open.Replace("{value}", EscapeHtmlAttribute(value)), close);
    }
}
