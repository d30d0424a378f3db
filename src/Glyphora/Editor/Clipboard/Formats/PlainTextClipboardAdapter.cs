/*
 * Copies a selection as bare text and pastes text as it is, or as a table if it holds
 * tab-separated rows.
 */
using System.Text;

namespace Halvane;

public sealed class PlainTextClipboardAdapter : IClipboardAdapter, IClipboardSpanRenderer
{
    public static PlainTextClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.PlainText;
    /// <summary>
    /// Below the 40 of Markdown and the 50 of HTML, so a paste tries those first.
    /// </summary>
    public int Priority => 0;

    /// <summary>
    /// Atomic spans need rendering, which calls Object below to write their formulas.
    /// </summary>
    public string? SerializeCopy(ClipboardCopyContext context) =>
        context.Tables.Count > 0 || context.Spans.Any(static span => span.IsAtomic)
            ? SourceMarkup.RenderSpans(context.SelectedPlainText, context.Spans, this)
            : context.SelectedPlainText;

    public ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context) =>
        string.IsNullOrEmpty(payload) ? null : ReadRows(payload, context.Editable) ?? new(payload);

    /// <summary>What a spreadsheet copies goes into a table as such.</summary>
    static ClipboardPasteContent? ReadRows(string payload, GlyphoraEditable? editor)
    {
        // Without an editor the comparison is null != false, so this returns null too.
        if (!payload.Contains('\t') || editor?.ReadsAsMarkup(payload) != false) return null;
        // Trimmed, "a\tb\n" is one line, with no empty one behind it.
        var text = UnicodeData.NormalizeNewlines(payload)!.TrimEnd('\n');
        // On null the caller pastes the untouched payload, trailing line ends included.
        return PasteAnnotations.AreRows(text) ? PasteAnnotations.IntoTable(new(text), editor) : null;
    }

    void IClipboardSpanRenderer.Literal(StringBuilder output, ReadOnlySpan<char> text) => output.Append(text);
    void IClipboardSpanRenderer.Object(StringBuilder output, in ClipboardSpan span) => output.Append(SourceMarkup.FormulaOf(span));
    /// <summary>
    /// The style is dropped, its content kept.
    /// </summary>
    void IClipboardSpanRenderer.Styled(StringBuilder output, in ClipboardSpan span, StringBuilder inner) => output.Append(inner);
}
