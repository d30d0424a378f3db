using System.Runtime.InteropServices;

namespace Halvane;

partial class GlyphoraSelectable
{
    /// <summary>Empty without a selection.</summary>
    public string GetSelectedText()
    {
        var selection = Selection.Clamp(CodepointCount);
        if (selection.IsCollapsed) return "";
        if (document is not null) return ReadDocument(document, selection);
        if (TextComponent is not { } text) return "";

        var isRendered = !RenderedCodepoints.IsEmpty && selection.Start >= text.RenderedCodepointOffset
            && selection.End <= text.RenderedCodepointOffset + text.RenderedCodepointExtent;
        if (text.Document is not null && !isRendered) return text.GetDocumentText(selection.Start, selection.End);
        var (start, end) = RenderedSelection;
        return start < end ? text.GetRangeText(new(start, end - start)) : "";
    }

    /// <summary>Copies the selection with its styles, in every format that there is an adapter for.</summary>
    public void CopyToClipboard()
    {
        if (Selection.IsCollapsed) return;
        if (copyOverride is not null) copyOverride();
        else if (GetSelectedText() is { Length: > 0 } text && (BuildCopyContext(text) is not { } styled || !ClipboardAdapterDefaults.Write(styled)))
            GlyphoraClipboard.SetText(text);
    }

    (int Start, int End) RenderedSelection =>
        (Math.Clamp(ToVisiblePos(Selection.Start), 0, RenderedCodepoints.Length), Math.Clamp(ToVisiblePos(Selection.End), 0, RenderedCodepoints.Length));

    static string ReadDocument(ITextDocument document, TextSelection selection)
    {
        var buffer = ArrayPool<char>.Rent(2 * selection.Length);
        try
        {
            return new(buffer, 0, document.CopyCodepointRange(selection.Start, selection.Length, buffer));
        }
        finally
        {
            ArrayPool<char>.Return(buffer);
        }
    }

    /// <summary>Null when the selection has no styles, or didn't come from the text that they are known for.</summary>
    ClipboardCopyContext? BuildCopyContext(string selected)
    {
        if (document is not null || TextComponent is not { AttributeParser: { } parser } text) return null;
        var (start, end) = RenderedSelection;
        var (first, last) = (parser.CleanCodepointToCleanChar(start), parser.CleanCodepointToCleanChar(end));
        if (last - first != selected.Length) return null;
        if (CopyCells(text, parser, new(start, end)) is { } cells && (cells.HasTables || cells.VisibleText != selected)) return cells;

        var spans = new List<(int WholeLength, ClipboardSpan Copied)>();
        foreach (ref readonly var span in parser.Spans)
        {
            // A picture or a formula is applied to the place before the character that stands for it.
            var isObject = span.start == span.end && span.start < last && parser.CleanTextSpan[span.start] == UnicodeData.ObjectReplacementCharacter;
            var (from, to) = (Math.Max(span.start, first), Math.Min(isObject ? span.end + 1 : span.end, last));
            if (span is not { modifier: { } modifier, source: ParseRule rule } || from >= to) continue;
            // What can't be wrapped around any text, as a bare address, goes whole or not at all. A list item has its line end, too, and is one up to any end.
            var isWhole = from == span.start && (to == span.end || CompositeParseRule.FindLeaf<MarkdownListParseRule>(rule) is not null);
            if (isObject || isWhole || rule.CanWrap || CompositeParseRule.FindLeaf<CodeSpanRule>(rule) is not null)
            {
                var parameter = span.parameters.PrimaryValue ?? span.parameter;
                spans.Add((span.end - span.start, new(from - first, to - from, modifier, rule, parameter, isObject) { Label = span.parameters.Label }));
            }
        }
        if (spans.Count == 0) return null;
        // The parser has the inner ones first, and over the same letters that has to turn around too.
        spans.Reverse();
        // Of two that the selection has cut to the same letters, the longer one stays the outer one.
        var sorted = spans.OrderByDescending(static span => span.WholeLength).Select(static span => span.Copied)
            .Order(Comparer<ClipboardSpan>.Create(ClipboardAdapterDefaults.SpanOrder));
        return new(text, null, null, selected, selected, [.. sorted], start, end - start);
    }

    /// <summary>Only the markup tells what is a table, and what parts its cells. Null for a text without any.</summary>
    static ClipboardCopyContext? CopyCells(GlyphoraBase text, AttributeParser parser, TextSelection selection)
    {
        var hasTables = false;
        foreach (ref readonly var span in parser.Spans) hasTables |= CompositeParseRule.FindLeaf<TabularParseRule>(span.source as ParseRule) is not null;
        if (!hasTables || text.Document is not null) return null;

        var annotations = new List<SourceAnnotation>();
        var shown = AttributedDocumentMarkup.Import(parser, text.Text, annotations);
        // An editor may show one more line at the end.
        if (!shown.AsSpan().StartsWith(parser.CleanTextSpan)) return null;
        var document = new AttributedDocument { Parser = parser };
        document.Set(shown, CollectionsMarshal.AsSpan(annotations), text.Text);
        return DocumentCopy.Take(document, selection, text, null);
    }
}
