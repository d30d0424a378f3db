namespace Halvane;

// Lines that don't wrap and are too long.
partial class EllipsisModifier
{
    void ShortenLines(float maxWidth)
    {
        var buffers = Buffers!;
        foreach (ref readonly var line in buffers.lines.Span)
        {
            var room = maxWidth / GlyphScale - Math.Max(0, line.startMargin);
            if (line.width <= room + OverflowEpsilon / GlyphScale) continue;
            // Before the dots the last letter has its gap again.
            var width = -line.trailingWhitespace;
            foreach (ref readonly var run in buffers.orderedRuns.Span.Slice(line.runStart, line.runCount)) width += run.width;
            Shorten(line, width - room);
        }
        if (truncations.count == 0) return;
        HideCuts();
        Processor.ForceReposition();
    }

    /// <summary>The ranges on a line give up what is too much, and the room for their dots, each by its share of the width.</summary>
    void Shorten(in TextLine line, float excess)
    {
        // Neither the end of the line nor spaces before it add to its width: cutting them would gain nothing.
        var content = TextRange.Between(line.range.start, Processor.LastContentCodepoint(line) + 1);
        var total = 0f;
        foreach (var range in ranges.Span)
        {
            if (!range.Text.Overlaps(content)) continue;
            excess += EllipsisWidth(range);
            total += WidthOf(range.Text.Intersect(content));
        }
        if (total <= 0) return;
        foreach (var range in ranges.Span)
        {
            if (!range.Text.Overlaps(content)) continue;
            var part = range.Text.Intersect(content);
            var centre = ClusterAt(part, range.Position);
            var hidden = FindWidthBasedTruncation(part, centre, excess * WidthOf(part) / total);
            if (Squeeze(hidden, centre, EllipsisWidth(range)) is not NoMarker and var marker) Add(new(hidden, range.Text, marker));
        }
    }

    float WidthOf(TextRange range)
    {
        var width = 0f;
        foreach (var one in Buffers!.cpWidths.Span.Slice(range.start, range.length)) width += one;
        return width;
    }

    /// <summary>Grows from a character to both sides alike, until it is as wide as wanted.</summary>
    TextRange FindWidthBasedTruncation(TextRange within, int centre, float wanted)
    {
        var widths = Buffers!.cpWidths.Span;
        var (start, end, before, after) = (centre, centre + 1, 0f, 0f);
        while (before + widths[centre] + after < wanted && end - start < within.length)
        {
            if (end == within.End || start > within.start && before <= after) before += widths[--start];
            else after += widths[end++];
        }
        // A letter takes its marks along.
        while (end < within.End && !Buffers.graphemeBreaks[end]) end++;
        return new(start, end - start);
    }
}
