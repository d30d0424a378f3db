namespace Halvane;

// Lines that don't wrap and are too long.
partial class EllipsisModifier
{
    void ShortenLines(float maxWidth)
    {
        var limit = maxWidth / GlyphScale;
        foreach (ref readonly var line in Buffers!.lines.Span)
            if (line.width > limit + OverflowEpsilon / GlyphScale) Shorten(line.range, line.width - limit);
        if (truncations.count == 0) return;
        HideCuts();
        Processor.ForceReposition();
    }

    /// <summary>The ranges on a line give up what is too much, and the room for their dots, each by its share of the width.</summary>
    void Shorten(TextRange line, float excess)
    {
        var total = 0f;
        foreach (var range in ranges.Span)
        {
            if (!range.Text.Overlaps(line)) continue;
            excess += EllipsisWidth(range);
            total += WidthOf(range.Text.Intersect(line));
        }
        if (total <= 0) return;
        foreach (var range in ranges.Span)
        {
            if (!range.Text.Overlaps(line)) continue;
            var part = range.Text.Intersect(line);
            // Neither the end of the line nor spaces before it add to its width: cutting them would gain nothing.
            while (part.length > 1 && part.End == line.End && UnicodeData.IsWhiteSpace(Buffers!.codepoints[part.End - 1]))
                (part, line) = (new(part.start, part.length - 1), new(line.start, line.length - 1));
            var centre = ClusterAt(part, range.Position);
            var hidden = FindWidthBasedTruncation(part, centre, excess * WidthOf(part) / total);
            if (Squeeze(hidden, centre, EllipsisWidth(range)) is not NoMarker and var marker) truncations.Add(new(hidden, range.Text, marker));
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
