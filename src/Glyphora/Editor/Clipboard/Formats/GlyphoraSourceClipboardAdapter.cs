using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halvane;

/// <summary>Our own format. It names styles by what they do, so that it passes between fields whose markup differs.</summary>
public sealed partial class GlyphoraSourceClipboardAdapter : IClipboardAdapter
{
    public static GlyphoraSourceClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.GlyphoraSource;
    public int Priority => 100;

    public string? SerializeCopy(ClipboardCopyContext context)
    {
        if (context.VisibleText.Length == 0) return null;
        var spans = context.Spans.Where(span => span.Signature.Length > 0)
            .Select(span => new GlyphoraClipboardFragment.Span(
                span.Offset, span.Length, span.Signature, span.Parameter ?? "", span.IsAtomic, MarkupOf(span, context.TextComponent), span.Label, AddressOf(span), span.IsPart));
        var cells = context.HasTables ? null : context.Tables.Where(table => context.IsTable(table)).ToArray();
        var markup = context.HasTables || context.HasOwnMarkup ? context.SelectedSource : null;
        return JsonSerializer.Serialize(
            new(WithCellsApart(context), [.. spans], markup, cells is [] ? null : cells, context.IsOfRows), Json.Default.GlyphoraClipboardFragment);
    }

    /// <summary>For a field without tables, with a tab or a line end where a character stands that only a table has.</summary>
    static string WithCellsApart(ClipboardCopyContext context) =>
        string.Concat(context.VisibleText.Zip(context.SelectedPlainText, static (visible, plain) => visible == '\u2029' ? plain : visible));

    public ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context)
    {
        if (context.Editable?.TextComponent is not { } target || Read(payload) is not { Text: { } text } fragment) return null;
        var spans = new List<ClipboardSpan>();
        foreach (var span in fragment.Spans ?? [])
        {
            if (span is null || (uint)span.Offset >= text.Length) continue;
            var length = span.SelfClosing ? 1 : Math.Min(span.Length, text.Length - span.Offset);
            if (length < 1 || !ClipboardPasteContent.IsScalarBoundary(text, span.Offset)
                || !ClipboardPasteContent.IsScalarBoundary(text, span.Offset + length)) continue;
            if (FindStyle(target, span) is not { Source: ParseRule rule } style)
            {
                if (span.Address is { } address && context.Link is { } link) spans.Add(link.CreateSpan(span.Offset, span.Offset + length, address));
                continue;
            }
            // A formula is full of backslashes. Its rule takes care that it stays one.
            var isFormula = CompositeParseRule.FindLeaf<MathParseRule>(rule) is not null;
            var parameter = isFormula ? span.Parameter : new StyleBinding(style.Modifier!, style.Modifier!, rule, 0).ParameterFor(span.Parameter);
            spans.Add(new(span.Offset, length, style.Modifier!, rule, parameter, span.SelfClosing)
            {
                Label = span.Label is { Length: > 0 } label && label.All(TagParseRule.IsLabelChar) ? label : null, IsPart = span.IsPart,
            });
        }
        // Of spans over the same text the first is the outer one; a document takes the last for that.
        spans.Reverse();
        var content = new ClipboardPasteContent(text, [.. spans.Order(Comparer<ClipboardSpan>.Create(ClipboardAdapterDefaults.SpanOrder))]);
        if (AreCells(fragment) && PasteAnnotations.IntoTable(content, context.Editable) is { } rows) return rows;
        if (ReadMarkup(context.Editable.InputParser, fragment) is { } written && !(context.IsInTable && written.Annotations!.Exists(static one => one.IsOfTable))) return written;
        return fragment.Cells is { } cells && !context.IsInTable && context.Tables is { } tableRule && AreInOrder(cells, text)
            ? PasteAnnotations.WithTables(content, cells, tableRule, context.Editable.InputParser) : content;
    }

    /// <summary>Cells of one table and nothing else.</summary>
    static bool AreCells(GlyphoraClipboardFragment fragment) => fragment.IsOfRows || fragment.Cells is [{ Start: 0 } part] && part.End == fragment.Text!.Length
        || fragment.Markup?.Trim('\n') is { } markup && markup.StartsWith(@"\begin{tabular}")
        && markup.EndsWith(@"\end{tabular}") && markup.LastIndexOf(@"\begin{") == 0 && PasteAnnotations.AreRows(fragment.Text!.Trim('\n'));

    static bool AreInOrder(ClipboardTable[] tables, string text)
    {
        var end = 0;
        foreach (var table in tables)
        {
            if (table.Start < end || table.End <= table.Start || table.End > text.Length) return false;
            if (!ClipboardPasteContent.IsScalarBoundary(text, table.Start) || !ClipboardPasteContent.IsScalarBoundary(text, table.End)) return false;
            end = table.End;
        }
        return true;
    }

    /// <summary>Tables consist of many pieces, and other markup can be written in several ways. It is pasted as it was where that says the same.</summary>
    static ClipboardPasteContent? ReadMarkup(AttributeParser? parser, GlyphoraClipboardFragment fragment)
    {
        if (fragment.Markup is null || parser is null) return null;
        var annotations = new List<SourceAnnotation>();
        var text = AttributedDocumentMarkup.Import(parser, fragment.Markup, annotations);
        if (WithoutCells(text) != WithoutCells(fragment.Text!)) return null;
        annotations.Sort(SourceAnnotation.CompareAnnotations);
        var read = from one in annotations where one.IsCopiedAsSpan && one.modifier!.Signature.Length > 0 select (one.modifier!.Signature, one.parameter ?? "");
        var copied = from span in fragment.Spans ?? [] where span is not null select (span.Signature, span.Parameter ?? "");
        return read.Distinct().SequenceEqual(copied.Distinct()) ? new(text) { Annotations = annotations, HasEscapes = true } : null;

        // Outside of a table, there are tabs between its cells, and more behind a merged one. Which line ends it needs depends on what stands beside it.
        static string WithoutCells(string text) => string.Concat(text.Where(static c => c is not ('\t' or '\n' or '\u2028' or '\u2029')));
    }

    /// <summary>Only where what the style does doesn't tell it from others, as with a tag for red text and one for blue.</summary>
    static string? MarkupOf(ClipboardSpan span, GlyphoraBase? text) =>
        text?.GetStylesOfType(span.Modifier.GetType()).Count(style => style.Modifier!.Signature == span.Signature) > 1 ? span.Rule.Identity : null;

    /// <summary>A link is one wherever it is pasted: what it looks like is the field's own affair.</summary>
    static string? AddressOf(ClipboardSpan span) =>
        SourceMarkup.CanWrite(span.Rule) ? SourceMarkup.InParts([span]).Find(static part => part.Modifier is LinkModifier).Parameter : null;

    /// <summary>Names and addresses, which a field finds by itself, need no style.</summary>
    static Style? FindStyle(GlyphoraBase text, GlyphoraClipboardFragment.Span span)
    {
        List<Style> styles = [.. text.GetStylesOfType<BaseModifier>().Where(style => style.Modifier!.Signature == span.Signature)];
        var found = span.Markup is null ? null : styles.Find(style => style.Source?.Identity == span.Markup);
        found ??= styles.Find(style => span.SelfClosing || style.Source is ParseRule rule && SourceMarkup.CanWrite(rule));
        return span.SelfClosing || found?.Source is ParseRule source && SourceMarkup.CanWrite(source) ? found : null;
    }

    static GlyphoraClipboardFragment? Read(string? payload)
    {
        try
        {
            return string.IsNullOrEmpty(payload) ? null : JsonSerializer.Deserialize(payload, Json.Default.GlyphoraClipboardFragment);
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            return null;
        }
    }

    sealed record GlyphoraClipboardFragment(
        string? Text, GlyphoraClipboardFragment.Span?[]? Spans, [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? Markup = null,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] ClipboardTable[]? Cells = null,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] bool IsOfRows = false)
    {
        public sealed record Span(
            int Offset, int Length, string? Signature, string? Parameter, bool SelfClosing,
            [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? Markup = null,
            [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? Label = null,
            [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? Address = null,
            [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] bool IsPart = false);
    }

    [JsonSerializable(typeof(GlyphoraClipboardFragment)), JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
    sealed partial class Json : JsonSerializerContext;
}
