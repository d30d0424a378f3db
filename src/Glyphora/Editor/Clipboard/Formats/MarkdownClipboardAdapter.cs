using System.Text;

namespace Halvane;

/// <summary>Styled text as Markdown: emphasis and links. Headings, lists and the like are text.</summary>
public sealed class MarkdownClipboardAdapter : IClipboardAdapter, IClipboardSpanRenderer
{
    public static MarkdownClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.Markdown;
    public int Priority => 40;

    public string? SerializeCopy(ClipboardCopyContext context) => SourceMarkup.RenderSpans(context.VisibleText, WithoutRepeats(context.Spans), this);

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

    /// <summary>Bold inside bold would be written "****", which opens nothing.</summary>
    static List<ClipboardSpan> WithoutRepeats(IReadOnlyList<ClipboardSpan> spans)
    {
        var (kept, ends) = (new List<ClipboardSpan>(), new Dictionary<string, int>());
        foreach (var span in spans)
        {
            var marker = ClipboardModifierBindMap.GetSchema(span.Modifier)?.Markdown?.OpenMarker ?? "";
            if (marker.Length > 0 && ends.GetValueOrDefault(marker) > span.Offset) continue;
            ends[marker] = span.End;
            kept.Add(span);
        }
        return kept;
    }

    static string WrittenUrl(string url) =>
        url.AsSpan().ContainsAny(" \t()") && !url.Contains('>') ? $"<{url}>" : url.Replace("\\", "\\\\").Replace(")", "\\)");
}
