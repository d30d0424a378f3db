using System.Net;
using System.Text;

namespace Halvane;

/// <summary>Styled text as Markdown: emphasis and links. Headings, lists and the like are text.</summary>
public sealed class MarkdownClipboardAdapter : IClipboardAdapter, IClipboardSpanRenderer
{
    const int LongestEntity = 32;

    public static MarkdownClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.Markdown;
    public int Priority => 40;

    public string? SerializeCopy(ClipboardCopyContext context) => SourceMarkup.RenderSpans(context.SelectedPlainText, WithoutRepeats(SourceMarkup.InParts(context.Spans)), this);

    public ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context) =>
        string.IsNullOrEmpty(payload) ? null : new MarkdownReader(payload, context).Read();

    void IClipboardSpanRenderer.Literal(StringBuilder output, ReadOnlySpan<char> text)
    {
        var beginsLine = output.Length == 0 || output[^1] == '\n';
        for (var i = 0; i < text.Length; i++)
        {
            var isMarker = text[i] is '\\' or '*' or '_' or '`' or '~' or '[' || text[i] == '#' && (output.Length == 0 || output[^1] == '\n')
                || MarkdownListParseRule.IsMarker(text, i) && (beginsLine || text[..i].Contains('\n'));
            if (isMarker || BeginsHtml(text[i..])) output.Append('\\');
            output.Append(text[i]);
        }
    }

    /// <summary>Markdown may hold HTML: a tag that is only text wouldn't be seen.</summary>
    static bool BeginsHtml(ReadOnlySpan<char> text) => text switch
    {
        ['<', var next, ..] => char.IsAsciiLetter(next) || next is '/' or '!' or '?',
        ['&', ..] => text.IndexOf(';') is > 0 and <= LongestEntity and var end && text[..(end + 1)].ToString() is var entity && WebUtility.HtmlDecode(entity) != entity,
        _ => false,
    };

    void IClipboardSpanRenderer.Object(StringBuilder output, in ClipboardSpan span) => output.Append(SourceMarkup.FormulaOf(span));

    void IClipboardSpanRenderer.Styled(StringBuilder output, in ClipboardSpan span, StringBuilder inner)
    {
        if (CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule) is { } list)
        {
            var marker = list.MarkerOf(span.Parameter);
            // The items in it stand below its words: behind a number, those begin further in than behind a bullet.
            output.Append(marker).Append(inner.Replace("\n  ", "\n" + new string(' ', marker.TrimStart().Length)));
            return;
        }
        var form = ClipboardModifierBindMap.GetSchema(span.Modifier)?.Markdown;
        var isLink = form?.Kind is MarkdownSyntaxKind.Link;
        var (open, close) = isLink ? ("[", $"]({WrittenUrl(span.Parameter ?? "")})") : (form?.OpenMarker, form?.CloseMarker);
        // Markers that white space follows, or stands before, don't open or close anything: all of it stays outside. Right behind a link, no line begins.
        var (text, outside) = ((isLink ? inner.Replace("]", @"\]") : inner).ToString(), isLink ? "\n" : "");
        var (start, end) = (text.Length - text.AsSpan().TrimStart(outside).Length, text.AsSpan().TrimEnd(outside).Length);
        if (start >= end) output.Append(text);
        else output.Append(text, 0, start).Append(open).Append(text, start, end - start).Append(close).Append(text, end, text.Length - end);
    }

    /// <summary>Bold inside bold, or right behind it, would be written "****", which opens nothing. Nor can a link be in another. What has no markup parts none.</summary>
    static IReadOnlyList<ClipboardSpan> WithoutRepeats(IReadOnlyList<ClipboardSpan> spans)
    {
        var (kept, last) = (new List<ClipboardSpan>(), new Dictionary<string, int>());
        foreach (var span in spans)
        {
            var form = ClipboardModifierBindMap.GetSchema(span.Modifier)?.Markdown;
            var marker = form?.Kind is MarkdownSyntaxKind.Link ? $"[{span.Parameter}" : form?.OpenMarker ?? "";
            if (marker.Length > 0 && last.TryGetValue(marker, out var i) && kept[i] is var known && known.End >= span.Offset)
                kept[i] = known.At(known.Offset, Math.Max(known.End, span.End));
            else if (marker.Length > 0 || span.IsAtomic || CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule) is not null)
            {
                last[marker] = kept.Count;
                kept.Add(span);
            }
        }
        return [.. kept.Order(Comparer<ClipboardSpan>.Create(ClipboardAdapterDefaults.SpanOrder))];
    }

    static string WrittenUrl(string url) =>
        url.AsSpan().ContainsAny(" \t()") && !url.Contains('>') ? $"<{url}>" : url.Replace("\\", "\\\\").Replace(")", "\\)");
}
