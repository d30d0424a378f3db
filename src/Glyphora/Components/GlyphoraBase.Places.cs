using Zarnock.Engine;

namespace Halvane;

// Places of a text are code points. What is selected, found, labelled or scrolled to counts the whole text; what is hit or measured counts what of it is laid
// out; and styles count what is shown. In a text that is processed as a whole, and has no editor, these are the same.
partial class GlyphoraBase
{
    /// <summary>
    /// Adds the places where the text, as it is shown, holds a query; returns how many there are, as far as they fit. A soft hyphen in a word doesn't count, and an é is
    /// one, whether it is a character or two: so a place may be longer than the query, or shorter. The quotation marks and apostrophes of a keyboard find those of a
    /// book. Of the comparison, only the case matters.
    /// </summary>
    public int FindAll(ReadOnlySpan<char> query, StringComparison comparison, Span<TextRange> results)
    {
        ReadNow(withLines: false);
        if (Document is not { } document)
        {
            using var all = Rope.FromChars(CleanText);
            return TextSearch.FindAllInDocument(all, query, comparison, results);
        }
        if (MarkupReader is not { } reader) return TextSearch.FindAllInDocument(document, query, comparison, results);
        using var shown = Rope.FromChars(reader.ReadWhole(document));
        var count = TextSearch.FindAllInDocument(shown, query, comparison, results);
        foreach (ref var found in results[..count]) found = reader.ToSourceText(document, found);
        return count;
    }

    /// <summary>The part of the text that its markup has given a label: a place to scroll to, to select or, by <see cref="ToSnapshot"/>, to mark.</summary>
    public bool TryGetLabeled(string? label, out TextRange range)
    {
        range = default;
        if (string.IsNullOrEmpty(label)) return false;
        ReadNow(withLines: false);
        if (Document is { } document && MarkupReader is { } reader && reader.TryGetLabeledSpan(document, label, out range)) return true;
        if (Window?.TryGetLabeled(label, out range) == true) return true;
        if (AttributeParser?.TryGetLabeledSpan(label, out range) != true) return false;
        range = ToDocument(range);
        return true;
    }

    /// <summary>
    /// From places that a selection, a search or a label tells to those that styles and other sources of ranges count. They are others only in a text so long that it
    /// is kept as a document, markup and all.
    /// </summary>
    public TextRange ToSnapshot(TextRange range)
    {
        ReadNow(withLines: false);
        if (Document is { } document && MarkupReader is { } reader) return reader.ToShownText(document, range);
        return IsWindowed ? range : ToRendered(range);
    }

    /// <summary>
    /// From what a click, <see cref="UnitAt"/> or another question about the layout tells to places that can be selected, scrolled to or kept. Of a long text, only
    /// the part around the view is laid out.
    /// </summary>
    public TextRange ToDocument(TextRange rendered) =>
        TextRange.Between(RenderedToDocumentCodepoint(rendered.start), RenderedToDocumentCodepoint(rendered.End));

    /// <summary>The way back, as for <see cref="GetRangeBounds"/>. What isn't laid out is taken for the nearest end.</summary>
    public TextRange ToRendered(TextRange range) => TextRange.Between(DocumentToRenderedCodepoint(range.start), DocumentToRenderedCodepoint(range.End));

    /// <summary>Takes the markup out of the document; null where there is none, or where it is shown.</summary>
    AttributeParser? MarkupReader => Window is { RemovesMarkup: true } ? AttributeParser : null;

    /// <summary>The code points of the document that are laid out.</summary>
    internal int RenderedCodepointOffset => IsWindowed ? Window!.CodepointOffset : 0;
    internal int RenderedCodepointExtent => Window is { FirstBlock: >= 0 } window ? window.CodepointCount : CodepointCount;

    internal bool ContainsRenderedCodepoint(int codepoint) =>
        Window is not { IsWindowed: true } window || codepoint >= window.CodepointOffset && codepoint <= window.CodepointOffset + window.CodepointCount;

    /// <summary>An editor's own way from its document to <see cref="RenderedCodepoints"/>, while it is enabled.</summary>
    internal Func<int, int>? DocumentToRendered { get; set; }

    /// <summary>From the document to <see cref="RenderedCodepoints"/>. What isn't laid out is taken for the nearest end.</summary>
    internal int DocumentToRenderedCodepoint(int codepoint) => Window?.DocumentToRendered(codepoint) ?? codepoint;
    internal int RenderedToDocumentCodepoint(int codepoint) => Window?.RenderedToDocument(codepoint) ?? codepoint;

    // These ignore markup.
    internal int ViewToWindowCodepoint(int codepoint) => Window?.ToWindow(codepoint) ?? codepoint;
    internal int WindowToViewCodepoint(int codepoint) => Window?.FromWindow(codepoint) ?? codepoint;
    internal int ArenaCharToWindowCodepoint(int charIndex) => Window?.ProcessedCharToWindow(charIndex) ?? charIndex;

    /// <summary>Where somebody reads, in UTF-16 units of what the text was set to; null where that isn't what is shown.</summary>
    int? SourceCharOf(in ReadPlace place)
    {
        if (place.IsInSource) return place.Index;
        if (source.IsResolved || HasForeignDocument) return null;
        if (Document is { } document) return document.CodepointToCharIndex(Math.Min(place.Index, document.CodepointCount));
        if (!Steps.IsParsed) ReadNow(withLines: false);
        return AttributeParser is { } parser ? parser.CleanCharToSourceChar(parser.CleanCodepointToCleanChar(place.Index)) : Utf16.IndexOfCodepoint(CleanText, place.Index);
    }

    /// <summary>The code point that somebody reads at.</summary>
    internal int CodepointOf(in ReadPlace place)
    {
        if (!place.IsInSource) return place.Index;
        if (Document is { } document) return document.CharToCodepointIndex(Math.Min(place.Index, document.CharCount));
        return AttributeParser is { } parser
            ? parser.CleanCharToCleanCodepoint(parser.SourceCharToCleanChar(place.Index))
            : Utf16.CountCodepoints(CleanText[..Math.Min(place.Index, CleanText.Length)]);
    }

    internal Rect MeshToLocal(Rect inMesh) => new(inMesh.Position + MeshLocalOffset, inMesh.Size);

    /// <summary>From a height on the component to a place of the whole text.</summary>
    internal double LocalToDocumentY(float y) => TopOfLayout - (y - WindowLocalOffset.Y);
    internal float DocumentToLocalY(double y) => (float)(TopOfLayout - y) + WindowLocalOffset.Y;

    double TopOfLayout => (IsWindowed ? Window!.Top : 0) + LayoutBox.YMax - CommittedContentBounds.YMin;

    /// <summary>The lines that are shown are those of the text as it is now. Another part of it may be needed.</summary>
    internal bool HasItsLines => HasCommittedLayout && (CurrentDirtyFlags & NewLines & ~GlyphoraDirty.Text) == 0 && !source.IsStale;

    /// <summary>Where the line with a code point of the document stands in the whole text. False while it isn't laid out.</summary>
    internal bool TryGetLineOf(int codepoint, out double top, out double bottom)
    {
        top = bottom = 0;
        if (!HasItsLines || Window?.Holds(codepoint) == false || Buffers is not { HasLineGeometry: true, lines.count: > 0 } buffers) return false;
        ReadOnlySpan<TextLine> lines = buffers.lines.Span;
        var line = SelectionHitTest.FindLineAtCodepoint(DocumentToRenderedCodepoint(codepoint), lines);
        var start = (IsWindowed ? Window!.Top : 0) - CommittedContentBounds.YMin;
        (top, bottom) = (start + TopOfLetters(line), start + lines[line].bottom);
        return true;
    }

    /// <summary>Where in the text the line begins that stands at a height of it, or else the nearest line that is laid out.</summary>
    internal bool TryGetLineAt(double y, out int codepoint)
    {
        codepoint = 0;
        if (!HasCommittedLayout || Window is { IsCurrent: false } || Buffers is not { HasLineGeometry: true, lines.count: > 0 } buffers) return false;
        y -= (IsWindowed ? Window!.Top : 0) - CommittedContentBounds.YMin;
        var i = 0;
        while (i + 1 < buffers.lines.count && buffers.lines[i].bottom <= y) i++;
        if (i + 1 < buffers.lines.count && TopOfLetters(i + 1) <= y) i++;
        codepoint = RenderedToDocumentCodepoint(buffers.lines[i].range.start);
        return true;
    }

    /// <summary>Large letters, as those of a heading, reach above their line.</summary>
    float TopOfLetters(int index)
    {
        var line = Buffers!.lines[index];
        return line.frame < 0 ? Math.Min(line.top, SelectionHitTest.FlowTop(Buffers, index)) : line.top;
    }

    internal bool TryGetLocalRectOf(int codepoint, out Rect rect)
    {
        var rendered = DocumentToRenderedCodepoint(codepoint);
        RangeGeometry.CollectBounds(this, rendered, rendered + 1, RangeHeight.LineBox, ImageBounds.Translate(LayoutBox, WindowLocalOffset), ref rangeBounds);
        rect = rangeBounds.count > 0 ? rangeBounds[0].Rect : default;
        return rangeBounds.count > 0;
    }

    /// <summary>The height of a line with nothing special on it.</summary>
    public float StrutLineHeight
    {
        get
        {
            if (FontProvider?.PrimaryFont is { } used && StrutOf(used) is > 0 and var height) return height;
            if (PrimaryFont?.Runtime is { } own && StrutOf(own) is > 0 and var ownHeight) return ownHeight;
            return SystemFont.Default is { } system && StrutOf(system) is > 0 and var systemHeight ? systemHeight : CurrentFontSize;
        }
    }

    float StrutOf(GlyphoraFont.Core font) =>
        font.UnitsPerEm < 1 ? 0 : CurrentFontSize * (font.FaceInfo.ascentLine - font.FaceInfo.descentLine) * font.FontScale / font.UnitsPerEm;

    internal HorizontalAlignment AlignmentWhileEmpty => ValueWhileEmpty(AlignmentModifier.Param.Align, horizontalAlignment);

    /// <summary>Where the caret stands in a text without characters. It has no width.</summary>
    internal Rect GetEmptyLineRect()
    {
        var (box, height, isRtl) = (GetPaddedRect(), StrutLineHeight, Buffers?.baseDirection is TextDirection.RightToLeft);
        var indent = ValueWhileEmpty(IndentModifier.Param.Indent, default);
        var margin = indent.unit == UnitKind.Percent ? indent.value / 100 * box.Width : indent.ResolvePx(CurrentFontSize);
        var x = box.XMin + TextLayout.AlignedLeft(AlignmentWhileEmpty, isRtl, margin, box.Width - margin);
        var over = TrimOf(ValueWhileEmpty(TextBoxTrimModifier.Param.OverEdge, default), default);
        var under = TrimOf(default, ValueWhileEmpty(TextBoxTrimModifier.Param.UnderEdge, default));
        var y = verticalAlignment switch
        {
            VerticalAlignment.Top => box.YMax - height + over,
            VerticalAlignment.Middle => box.Center.Y + (over - under - height) / 2,
            _ => box.YMin - under,
        };
        return new(x, y, 0, height);

        float TrimOf(TextOverEdge overEdge, TextUnderEdge underEdge) => FontProvider is not { } fonts ? 0 : TextLayout.ComputeTrimAmount(
            FontLineMetrics.Of(fonts, CurrentFontSize), new() { overEdge = overEdge, underEdge = underEdge }, 0, 0, startsWithBlock: false, endsWithBlock: false);
    }
}
