namespace Halvane;

// Texts with more lines than their box holds.
partial class EllipsisModifier
{
    void ClampToVisibleLines(float maxWidth, float maxHeight)
    {
        var (lines, before) = (Buffers!.lines, truncations.count);
        foreach (var range in ranges.Span)
        {
            var kept = LastLineWithin(SelectionHitTest.FindLineAtCodepoint(range.Text.start, lines.Span), maxHeight);
            if (kept < lines.count - 1) EndOn(lines[kept], range, maxWidth);
        }
        if (truncations.count == before) return;
        HideCuts();
        Processor.ForceRelayout();
    }

    /// <summary>The last line of the text's own flow that the box holds, from one on that is kept in any case.</summary>
    int LastLineWithin(int first, float maxHeight)
    {
        var lines = Buffers!.lines.Span;
        if (!Buffers.HasLineGeometry) return first;
        var (last, kept) = (lines.Length - 1, first);
        while (last > 0 && lines[last].frame >= 0) last--;
        for (var i = first + 1; i < lines.Length; i++)
        {
            if (lines[i].frame >= 0) continue;
            var below = lines[last].baseline + lines[last].underReserve - (lines[i].baseline + lines[i].underReserve);
            if (Overflows(Processor.ResultHeight - below, maxHeight)) break;
            kept = i;
        }
        return kept;
    }

    void EndOn(in TextLine line, in Range range, float maxWidth)
    {
        var (text, buffers) = (range.Text, Buffers!);
        if (IsCut(line.range))
        {
            if (line.range.End >= text.End) return;
            var rest = TextRange.Between(line.range.End, text.End);
            Squeeze(rest, NoMarker, 0);
            Record(line, new(rest, text, NoMarker));
            return;
        }

        if (line.range.End == text.End && BeginsLine(text.End)) return;
        // What follows the range in its paragraph will move up to this line.
        var markerWidth = EllipsisWidth(range);
        var room = maxWidth / GlyphScale - line.startMargin - WidthPulledOntoLine(text.End);
        if (FirstClusterPastBudget(line.range.start, text.End, room) == text.End) return;
        var start = Math.Max(line.range.start, text.start);
        var cutFrom = Math.Max(start, FirstClusterPastBudget(line.range.start, text.End, room - markerWidth));
        if (cutFrom >= text.End) return;

        var ink = LastInkCluster(start, cutFrom);
        if (ink < 0 || buffers.IsRtlLevelAt(ink))
        {
            var replaced = TextRange.Between(ink < 0 ? cutFrom : ink, text.End);
            Record(line, new(replaced, text, Squeeze(replaced, replaced.start, markerWidth)));
            return;
        }
        var end = ink + 1;
        while (end < cutFrom && !buffers.graphemeBreaks[end]) end++;
        var hidden = TextRange.Between(end, text.End);
        Squeeze(hidden, NoMarker, 0);
        // The last glyph of the letter, or the marks on it would move to the dots.
        var last = buffers.shapedGlyphs.count - 1;
        while (buffers.shapedGlyphs[last].cluster != ink) last--;
        buffers.shapedGlyphs[last].advanceX += markerWidth;
        Record(line, new(hidden, text, ink, GlyphScale * buffers.cpWidths[ink]));
    }

    /// <summary>Dots stand on the line, or it has lost its beginning and will move up to some.</summary>
    bool IsCut(TextRange line)
    {
        foreach (var truncation in truncations.Span)
            if (line.Contains(truncation.EllipsisCluster) || truncation.Hidden.start <= line.End && line.start <= truncation.Hidden.End) return true;
        return false;
    }

    bool BeginsLine(int codepoint) => Buffers!.breakOpportunities[codepoint] == LineBreakType.Mandatory;

    float WidthPulledOntoLine(int from)
    {
        // Also from the next line, if the range ends with the last one's break.
        var end = Buffers!.IsFrameEdge(from) ? from : Math.Min(from + 1, Buffers.codepoints.count);
        while (end < Buffers.codepoints.count && !BeginsLine(end)) end++;
        return WidthOf(TextRange.Between(from, end));
    }

    /// <summary>The first code point that a line of some width doesn't hold; the end if it holds all.</summary>
    int FirstClusterPastBudget(int start, int end, float budget)
    {
        for (var i = start; i < end; i++)
            if (i > start && BeginsLine(i) || (budget -= Buffers!.cpWidths[i]) < 0) return i;
        return end;
    }

    int LastInkCluster(int start, int end)
    {
        for (var i = end - 1; i >= start; i--)
            if (Buffers!.cpWidths[i] > 0 && !UnicodeData.IsWhiteSpace(Buffers.codepoints[i])) return i;
        return -1;
    }

    /// <summary>Behind the beginning of the last line, hidden text begins no others, but for those of table cells.</summary>
    void Record(in TextLine last, in Truncation truncation)
    {
        var hidden = truncation.Hidden;
        for (var i = Math.Max(last.range.start + 1, hidden.start); i <= hidden.End; i++)
            if (BeginsLine(i) && !Buffers!.IsFrameEdge(i)) Buffers.SuppressBreak(i);
        Add(truncation);
    }
}
