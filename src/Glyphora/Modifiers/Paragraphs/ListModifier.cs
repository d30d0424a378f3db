using System.Text;

namespace Halvane;

public enum ListMarkerPlacement : byte
{
    /// <summary>Each item begins behind its own marker.</summary>
    Inside,
    /// <summary>All items of a level begin in one column.</summary>
    Outside,
}

/// <summary>Makes each of its ranges an item of a list: indents it, and draws a bullet or a number before it.</summary>
[GenerateParameters]
public partial class ListModifier : RangeListModifier<ListModifier.ListItemInfo>
{
    const int MaxTrackedNestingLevels = 16;

    [StateProperty(nameof(MarkTextDirty)), Parameter] int level;

    /// <summary>A negative one shows a bullet.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter] int number = -1;
    [StateProperty(nameof(MarkTextDirty))] ListMarkerPlacement markerPlacement;

    // One for each level; deeper levels take the last.
    [StateList(nameof(ApplyMarkersChange), Validator = nameof(ValidateBulletMarkersMutation))] StyledList<string> bulletMarkers = ["•", "-", "·"];
    [StateList(nameof(ApplyMarkersChange), Validator = nameof(ValidateOrderedStylesMutation))]
    StyledList<OrderedMarkerStyle> orderedStyles = [OrderedMarkerStyle.Decimal, OrderedMarkerStyle.LowerAlpha, OrderedMarkerStyle.LowerRoman];

    [ThreadStatic] static StringBuilder? sharedBuilder;

    /// <summary>Of an empty item at the end of the text, which has no character that could have a margin.</summary>
    float indentAtEnd;

    /// <param name="Text">Its characters, without the marker.</param>
    /// <param name="NestingLevel">0 for the outermost list.</param>
    /// <param name="DisplayNumber">Negative for a bullet.</param>
    /// <param name="HasWrittenMarker">An editor shows its marker as it is written, and no other one is drawn.</param>
    public readonly record struct ListItemInfo(TextRange Text, int NestingLevel, int DisplayNumber, bool HasWrittenMarker = false);

    static void ValidateBulletMarkersMutation(in StateListMutation<string> mutation)
    {
        if (mutation.Count == 0) throw new InvalidOperationException("A list modifier requires at least one bullet marker.");
    }

    static void ValidateOrderedStylesMutation(in StateListMutation<OrderedMarkerStyle> mutation)
    {
        if (mutation.Count == 0) throw new InvalidOperationException("A list modifier requires at least one ordered marker style.");
    }

    void ApplyMarkersChange() => MarkTextDirty(default);

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(processor.Shaped, OnShaped);
        Listen(processor.LinesBroken, OnLinesBroken);
        Listen(Owner!.BeforeGenerateMesh, InjectMarkerGlyphs);
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var text = Buffers!.Clip(context.Segment.Range);
        var hasWrittenMarker = context.Source is MarkdownListParseRule && text.start > 0 && !UnicodeData.IsMandatoryBreakChar(Buffers.codepoints[text.start - 1]);
        ranges.Add(new(text, Math.Max(0, Param.Level.Resolve(this, context)), Param.Number.Resolve(this, context), hasWrittenMarker));
    }

    /// <summary>From left to right, with the space that parts it from its item.</summary>
    StringBuilder BuildMarkerWithSpace(in ListItemInfo item, bool isRtl)
    {
        var marker = (sharedBuilder ??= new()).Clear();
        var isOrdered = item.DisplayNumber >= 0;
        if (isRtl) marker.Append(isOrdered ? " ." : " ");
        if (isOrdered) orderedStyles[Math.Min(item.NestingLevel, orderedStyles.Count - 1)].Append(marker, item.DisplayNumber);
        else marker.Append(bulletMarkers[Math.Min(item.NestingLevel, bulletMarkers.Count - 1)]);
        return isRtl ? marker : marker.Append(isOrdered ? ". " : " ");
    }

    /// <summary>The width of a marker. With a place it is also drawn, from there to the right.</summary>
    float SetMarker(in ListItemInfo item, bool isRtl, float fontSize, (float X, float Y)? place = null)
    {
        var (marker, width) = (BuildMarkerWithSpace(item, isRtl), 0f);
        var (cluster, letter) = (Math.Max(0, Math.Min(item.Text.start, Buffers!.codepoints.count - 1)), FindLetter(item));
        for (var i = 0; i < marker.Length; i++)
        {
            var codepoint = i + 1 < marker.Length && char.IsSurrogatePair(marker[i], marker[i + 1]) ? char.ConvertToUtf32(marker[i], marker[++i]) : marker[i];
            Buffers.RequestVirtualCodepoint((uint)codepoint);
            if (!Buffers.TryResolveInjectedGlyph(Owner!.FontProvider, codepoint, letter, fontSize, out var glyph)) continue;
            if (place is var (x, y)) Buffers.AddVirtualGlyph(glyph, cluster, x + width, y);
            width += glyph.Advance;
        }
        return width;
    }

    /// <summary>The first one of an item, whose font the marker has: a ☐ or an arrow before it may come from another. -1 without any.</summary>
    int FindLetter(in ListItemInfo item)
    {
        for (var i = item.Text.start; i < item.Text.End; i++)
            if (Rune.IsValid(Buffers!.codepoints[i]) && Rune.IsLetterOrDigit(new(Buffers.codepoints[i]))) return i;
        return -1;
    }

    void OnShaped()
    {
        if (ranges.count == 0) return;
        SortItems();
        Buffers!.PrepareStartMargins();
        indentAtEnd = 0;
        var widest = 0f;
        if (markerPlacement == ListMarkerPlacement.Outside)
            foreach (var item in ranges.Span) widest = Math.Max(widest, SetMarker(item, isRtl: false, ShapingEm));

        // The markers of the items that the present one lies in.
        Span<float> enclosing = stackalloc float[MaxTrackedNestingLevels];
        foreach (var item in ranges.Span)
        {
            var indent = widest * (item.NestingLevel + 1f);
            if (markerPlacement == ListMarkerPlacement.Inside)
            {
                var depth = Math.Min(item.NestingLevel, enclosing.Length - 1);
                enclosing[depth..].Clear();
                enclosing[depth] = SetMarker(item, isRtl: false, ShapingEm);
                foreach (var width in enclosing) indent += width;
            }
            if (item.Text.start == Buffers.codepoints.count) indentAtEnd = indent;
            // An empty item has the line's end.
            else foreach (ref var margin in Buffers.startMargins.Span.Slice(item.Text.start, Math.Max(1, item.Text.length))) margin = Math.Max(margin, indent);
            if (item.HasWrittenMarker) IndentWrittenMarker(item, indent);
            else IndentShownTag(item, indent);
        }
    }

    /// <summary>Moves a marker that is shown as it is written, so that the item begins where it does behind a drawn one.</summary>
    void IndentWrittenMarker(in ListItemInfo item, float indent)
    {
        var margins = Buffers!.startMargins.Span;
        var start = Buffers.paragraphs[Buffers.ParagraphAt(item.Text.start - 1)].cpStart;
        var end = start + MarkerLength(Buffers.codepoints.Span[start..item.Text.start]);
        // Other markup that is shown in the item parts its text.
        foreach (ref var margin in margins[end..item.Text.start]) margin = Math.Max(margin, indent);
        var left = item.Text.start < margins.Length ? margins[item.Text.start] : indent;
        for (var i = start; i < end; i++)
            if (Buffers.FindGlyph(i, out _) is >= 0 and var glyph) left -= Buffers.shapedGlyphs[glyph].advanceX;
        // The item that this one lies in has indented all of the line.
        margins[start..end].Fill(Math.Max(0, left));
    }

    /// <summary>A tag that is shown before an item stands behind the marker, too.</summary>
    void IndentShownTag(in ListItemInfo item, float indent)
    {
        if (item.Text.start == 0 || Buffers!.codepoints[item.Text.start - 1] != '>') return;
        var start = Buffers.paragraphs[Buffers.ParagraphAt(item.Text.start - 1)].cpStart;
        var tag = Buffers.codepoints.Span[start..item.Text.start];
        if (tag[0] != '<' || tag.IndexOf('>') != tag.Length - 1) return;
        foreach (ref var margin in Buffers.startMargins.Span.Slice(start, tag.Length)) margin = Math.Max(margin, indent);
    }

    /// <summary>How long the marker is that a line begins with, with its indentation; 0 for none.</summary>
    static int MarkerLength(ReadOnlySpan<int> line)
    {
        var sign = line.IndexOfAnyExcept(' ', '\t');
        if (sign < 0) return 0;
        var digits = line[sign..].IndexOfAnyExceptInRange('0', '9');
        if (digits > 0) sign += digits;
        return digits >= 0 && sign + 1 < line.Length && line[sign + 1] == ' ' && (digits > 0 ? line[sign] is '.' or ')' : line[sign] is '-' or '*' or '+') ? sign + 2 : 0;
    }

    void OnLinesBroken()
    {
        if (indentAtEnd > 0 && Buffers!.lines.Span is [.., { range.length: 0, frame: < 0 }]) Buffers.lines[Buffers.lines.count - 1].startMargin = indentAtEnd;
    }

    /// <summary>In the order of the text; they are applied from its end.</summary>
    void SortItems() => ranges.Sort(static (a, b) => (a.Text.start, a.NestingLevel).CompareTo((b.Text.start, b.NestingLevel)));

    void InjectMarkerGlyphs()
    {
        SortItems();
        var (buffers, fontSize) = (Buffers!, Owner!.CurrentFontSize);
        if (buffers.lines.count == 0) return;
        foreach (var item in ranges.Span)
        {
            if (item.HasWrittenMarker) continue;
            ref readonly var line = ref buffers.lines[SelectionHitTest.FindLineAtCodepoint(item.Text.start, buffers.lines.Span)];
            if (item.Text.start == buffers.codepoints.count || UnicodeData.IsMandatoryBreakChar(buffers.codepoints[item.Text.start]))
            {
                var edge = RangeGeometry.EmptyLineX(Owner, line, Owner.LayoutBox.Width, width: 0);
                SetMarker(item, line.IsRtl, fontSize, (line.IsRtl ? edge : edge - SetMarker(item, line.IsRtl, fontSize), line.baseline));
                continue;
            }
            var (left, right) = (float.PositiveInfinity, float.NegativeInfinity);
            float? y = null;
            foreach (ref readonly var glyph in buffers.positionedGlyphs.Span.Slice(line.glyphStart, line.glyphCount))
            {
                if (glyph.cluster >= item.Text.End || buffers.IsAbsent(glyph.cluster)) continue;
                (left, right) = (Math.Min(left, glyph.left), Math.Max(right, glyph.right));
                // An item that is cut out lies on the line of another one.
                if (glyph.cluster >= item.Text.start) y ??= glyph.y;
            }
            if (y is null) continue;
            // An item may begin with a number or a word of the other direction.
            var isRtl = line.IsRtl;
            SetMarker(item, isRtl, fontSize, (isRtl ? right : left - SetMarker(item, isRtl, fontSize), y.Value));
        }
    }
}
