using System.Text;

namespace Halvane;

/// <summary>Styled text as a piece of HTML, which is what most programs offer and take.</summary>
public sealed class TagHtmlClipboardAdapter : IClipboardAdapter, IClipboardSpanRenderer
{
    const string NoBreakSpace = "&nbsp;";

    public static TagHtmlClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.Html;
    public int Priority => 50;

    public string? SerializeCopy(ClipboardCopyContext context)
    {
        // White space at the ends of lines isn't shown in HTML, nor a second space.
        var html = SourceMarkup.RenderSpans(context, this)?.Replace(" <br>", NoBreakSpace + "<br>").Replace("<br> ", "<br>" + NoBreakSpace);
        if (html?.StartsWith(' ') == true) html = NoBreakSpace + html[1..];
        return html?.EndsWith(' ') == true ? html[..^1] + NoBreakSpace : html;
    }

    public ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context) =>
        string.IsNullOrEmpty(payload) ? null : new HtmlReader(payload, context).Read();

    /// <summary>Makes a value safe between quotes.</summary>
    public static string EscapeHtmlAttribute(string? value) =>
        value?.Replace("&", "&amp;").Replace("\"", "&quot;").Replace("'", "&#39;").Replace("<", "&lt;").Replace(">", "&gt;") ?? "";

    void IClipboardSpanRenderer.Literal(StringBuilder output, ReadOnlySpan<char> text) =>
        output.Append(EscapeHtmlAttribute(text.ToString()).Replace("  ", " " + NoBreakSpace).Replace("\n", "<br>"));

    void IClipboardSpanRenderer.Object(StringBuilder output, in ClipboardSpan span)
    {
        var (open, close) = ResolveTags(span);
        output.Append(open).Append(close);
    }

    void IClipboardSpanRenderer.Styled(StringBuilder output, in ClipboardSpan span, StringBuilder inner)
    {
        var (open, close) = ResolveTags(span);
        output.Append(open).Append(inner).Append(close);
    }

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
