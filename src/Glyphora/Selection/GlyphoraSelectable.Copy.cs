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
        else if (ReadStyled() is { } copy) DocumentCopy.Write(copy);
        else if (GetSelectedText() is { Length: > 0 } text) GlyphoraClipboard.SetText(text);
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

    /// <summary>As an editor copies it: all the markup is read, for a style may begin far from what is laid out. Null for a text without any.</summary>
    ClipboardCopyContext? ReadStyled()
    {
        if (document is not null || TextComponent is not { AttributeParser: { } parser } text) return null;
        var selected = text.ToSnapshot(new(Selection.Start, Selection.Length));
        var (markup, annotations) = (text.ReadMarkup(), new List<SourceAnnotation>());
        var shown = AttributedDocumentMarkup.ImportShown(parser, markup, annotations);
        if (annotations.Count == 0) return null;
        var read = new AttributedDocument { Parser = parser };
        read.Set(shown, CollectionsMarshal.AsSpan(annotations), markup);
        // Another text may have been set that isn't laid out yet.
        var selection = new TextSelection(selected.start, selected.End).Clamp(read.Text.CodepointCount);
        return selection.IsCollapsed ? null : DocumentCopy.Take(read, selection, text, null);
    }
}
