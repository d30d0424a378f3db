using System.Text;

namespace Halvane;

/// <summary>Styled text as Markdown: emphasis and links. Headings, lists and the like are text.</summary>
public sealed class MarkdownClipboardAdapter : IClipboardAdapter, IClipboardSpanRenderer
{
    public static MarkdownClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.Markdown;
    public int Priority => 40;

    public string? SerializeCopy(ClipboardCopyContext context) => SourceMarkup.RenderSpans(context.VisibleText, context.Spans, this);

    public ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context) =>
        string.IsNullOrEmpty(payload) ? null : new MarkdownReader(payload, context).Read();

    void IClipboardSpanRenderer.Literal(StringBuilder output, ReadOnlySpan<char> text)
    {
        foreach (var c in text)
        {
            if (c is '\\' or '*' or '_' or '`' or '~' or '[' || c == '#' && (output.Length == 0 || output[^1] == '\n')) output.Append('\\');
            output.Append(c);
        }
    }

    void IClipboardSpanRenderer.Object(StringBuilder output, in ClipboardSpan span) { }

    void IClipboardSpanRenderer.Styled(StringBuilder output, in ClipboardSpan span, StringBuilder inner)
    {
        var form = ClipboardModifierBindMap.GetSchema(span.Modifier)?.Markdown;
        if (form?.Kind is MarkdownSyntaxKind.Link)
        {
            output.Append('[').Append(inner.Replace("]", @"\]")).Append("](").Append(WrittenUrl(span.Parameter ?? "")).Append(')');
            return;
        }
        // Markers that white space follows, or stands before, don't open or close anything.
        var text = inner.ToString();
        var (start, end) = (text.Length - text.AsSpan().TrimStart().Length, text.AsSpan().TrimEnd().Length);
        if (start >= end) output.Append(text);
        else output.Append(text, 0, start).Append(form?.OpenMarker).Append(text, start, end - start).Append(form?.CloseMarker).Append(text, end, text.Length - end);
    }

    static string WrittenUrl(string url) =>
        url.AsSpan().ContainsAny(" \t()") && !url.Contains('>') ? $"<{url}>" : url.Replace("\\", "\\\\").Replace(")", "\\)");
}
