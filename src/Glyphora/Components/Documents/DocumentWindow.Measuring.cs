using Zarnock.Engine;

namespace Halvane;

// The document knows how large its blocks are: from an estimate at first, then from what they were laid out to. Blocks at the edges of the window
// may be parts of paragraphs, so what they measure there is no better than approximate.
partial class DocumentWindow
{
    /// <summary>The share of itself that an estimate may be wrong by.</summary>
    const float AcceptedDrift = 0.1f;

    /// <summary>The same where all lines are equally high: over thousands of them, less than one.</summary>
    const float LeastDrift = 1e-5f;

    /// <summary>Lines that differ by so much, in units, are equally high.</summary>
    const float EvenLines = 0.01f;

    /// <summary>Shares of the font size, until there is a font.</summary>
    const float LineHeightWithoutFont = 1.2f, CodepointWidthWithoutFont = 0.5f;

    LayoutEstimate estimate;
    float estimateWidth = -1, estimateFontSize = -1;
    bool isEstimateForWrapping;

    /// <summary>For each block of the window. Taken when it is laid out, and given to the document once it is shown.</summary>
    PooledBuffer<double> measuredHeights;
    PooledBuffer<LineWidthSummary> measuredWidths;
    PooledBuffer<int> measuredLineCounts;
    bool hasMeasurements;

    // Sums over the lines, to see how good the estimate is. The last line has something below it that others haven't.
    double measuredLineHeights, measuredAdvances;
    int measuredLines, measuredCodepoints;

    /// <summary>All lines are equally high, as in a program or a log: then it's exactly known how high the others are.</summary>
    bool hasEvenLines;
    bool hasWrappedLines;

    /// <summary>Estimates all blocks anew when they would be laid out otherwise.</summary>
    void UpdateEstimate(Rect box)
    {
        var size = text.AutoSize ? text.MinFontSize : text.FontSize;
        if (size == estimateFontSize && text.WordWrap == isEstimateForWrapping && (!text.WordWrap || GlyphoraBase.AreClose(box.Width, estimateWidth))) return;
        (estimateFontSize, estimateWidth, isEstimateForWrapping) = (size, box.Width, text.WordWrap);
        var lineHeight = size * text.StrutLineHeight / Math.Max(text.CurrentFontSize, 0.001f);
        estimate = new()
        {
            lineHeight = lineHeight > 0 ? lineHeight : size * LineHeightWithoutFont,
            codepointWidth = size * CodepointWidthWithoutFont,
            codepointsPerLine = text.WordWrap && box.Width > 0 ? Math.Max(1, box.Width / (size * CodepointWidthWithoutFont)) : float.PositiveInfinity,
        };
        Document.ResetLayout(estimate);
        hasMeasurements = false;
    }

    /// <summary>What was measured holds no more.</summary>
    public void ForgetSizes() => estimateFontSize = -1;

    /// <summary>Called when the window has been laid out. On any thread.</summary>
    public void CaptureMeasurements()
    {
        hasMeasurements = false;
        if (FirstBlock < 0 || text.Buffers is not { HasLineGeometry: true, lines.count: > 0 } buffers) return;
        measuredHeights.SetCount(BlockCount);
        measuredHeights.Span.Clear();
        measuredWidths.SetCount(BlockCount);
        measuredWidths.Span.Clear();
        measuredLineCounts.SetCountCleared(BlockCount);
        foreach (ref readonly var line in buffers.lines.Span)
            if (line.range.start < buffers.codepoints.count) measuredLineCounts[BlockOfRendered(line.range.start)]++;
        CaptureHeights(buffers);
        CaptureWidths(buffers);
        hasMeasurements = true;
    }

    /// <summary>
    /// A line is as high as the way to the next one. A layout block, such as a table, is one step of the text: of its height, the document's blocks get that of the
    /// rows that begin in them.
    /// </summary>
    void CaptureHeights(GlyphoraBuffers buffers)
    {
        ReadOnlySpan<TextLine> lines = buffers.lines.Span;
        (measuredLineHeights, measuredLines, hasEvenLines) = (0, 0, true);
        var first = PositionOf(0, out var next);
        for (var (i, at) = (0, first); i < lines.Length; i = next)
        {
            // What begins behind the window is no line of it.
            if (i > 0 && lines[i].range.start >= buffers.codepoints.count && FirstBlock + BlockCount < Document.BlockCount) break;
            PositionOf(i, out next);
            var following = next < lines.Length ? PositionOf(next, out _) : first + text.TextProcessor!.GetPreferredHeight(text.CurrentFontSize);
            following = Math.Max(at, following);
            if (next < lines.Length || i == 0)
            {
                hasEvenLines &= i == 0 || Math.Abs(following - at - measuredLineHeights / measuredLines) < EvenLines;
                measuredLineHeights += following - at;
                measuredLines += next - i;
            }
            var block = BlockOfRendered(lines[i].range.start);
            for (var line = i + 1; line < next; line++)
            {
                var own = BlockOfRendered(lines[line].range.start);
                if (own == block) continue;
                var top = Math.Clamp(TopOfRow(lines[line].frame), at, following);
                measuredHeights[block] += top - at;
                (block, at) = (own, top);
            }
            measuredHeights[block] += following - at;
            at = following;
        }

        double PositionOf(int line, out int next)
        {
            ReadOnlySpan<TextLine> lines = buffers.lines.Span;
            next = line + 1;
            if (lines[line].frame < 0) return lines[line].baseline;
            var block = TextLayout.RootBlockOf(buffers, lines[line].frame);
            while (next < lines.Length && lines[next].frame >= 0 && TextLayout.RootBlockOf(buffers, lines[next].frame) == block) next++;
            return buffers.layoutBlocks[block].top;
        }

        double TopOfRow(int frame)
        {
            while (buffers.layoutBlocks[buffers.layoutFrames[frame].block].parentFrame is >= 0 and var parent) frame = parent;
            return buffers.layoutBlocks[buffers.layoutFrames[frame].block].top + buffers.layoutFrames[frame].boxY;
        }
    }

    void CaptureWidths(GlyphoraBuffers buffers)
    {
        var count = measuredCodepoints = Math.Min(buffers.cpWidths.count, buffers.codepoints.count);
        var widths = buffers.cpWidths.Span[..count];
        var scale = buffers.GetGlyphScale(text.CurrentFontSize);
        measuredAdvances = Sum(widths) * scale;

        hasWrappedLines = false;
        for (var i = 0; i < buffers.lines.count; i++)
        {
            ref readonly var line = ref buffers.lines[i];
            hasWrappedLines |= !line.endedByMandatoryBreak && i < buffers.lines.count - 1;
            var (start, end) = (Math.Min(line.range.start, count), Math.Min(line.range.End, count));
            var endsLine = i < buffers.lines.count - 1 || line.endedByMandatoryBreak;
            var (first, last) = (BlockOfRendered(start), BlockOfRendered(Math.Max(start, end - 1)));
            var advances = first == last ? 0 : Sum(widths[start..end]);
            var width = WidthOf(line);
            for (var block = first; block <= last; block++)
            {
                // A line that goes through several blocks is shared out among them.
                var next = block == last ? end : Math.Clamp(ProcessedToRendered(blockStarts[block + 1]), start, end);
                var share = first == last ? 1 : advances > 0 ? Sum(widths[start..next]) / advances : 0;
                measuredWidths[block] = LineWidthSummary.Join(measuredWidths[block], LineWidthSummary.Segment(width * share, endsLine && block == last));
                start = next;
            }
        }

        // With its indent. A line in a layout block is as wide as that.
        float WidthOf(in TextLine line)
        {
            if (line.frame < 0) return line.widthPx + Math.Max(0, line.startMargin * scale);
            ref readonly var block = ref buffers.layoutBlocks[TextLayout.RootBlockOf(buffers, line.frame)];
            return scale * (block.width + (block.cpStart < buffers.startMargins.count ? buffers.startMargins[block.cpStart] : 0));
        }

        static double Sum(ReadOnlySpan<float> widths)
        {
            var sum = 0d;
            foreach (var width in widths) sum += width;
            return sum;
        }
    }

    /// <summary>Called when what was laid out is shown: gives the document what was measured. What is seen stays where it is.</summary>
    public void CommitMeasurements()
    {
        if (!hasMeasurements)
        {
            text.Viewport.UpdateOffset();
            return;
        }
        hasMeasurements = false;
        var overflow = text.Viewport.Overflow;
        GiveMeasurements();
        text.Viewport.PlaceAgain(overflow);
        if (!IsWindowed && Document.CharCount > GlyphoraSettings.VirtualizationThreshold) Invalidate();
    }

    void GiveMeasurements()
    {
        for (var i = 0; i < BlockCount && FirstBlock + i < Document.BlockCount; i++)
        {
            var block = FirstBlock + i;
            // Nothing goes on in the first one that began before it, nor behind the last one.
            var isExact = (i > 0 || StartFor(block) == block && Document.BlockStartsParagraph(block))
                && (i < BlockCount - 1 || EndFor(block) == block && Document.BlockEndsParagraph(block));
            Document.SetBlockMeasured(block, (float)measuredHeights[i], measuredWidths[i], measuredLineCounts[i], isExact);
        }
        if (IsWindowed) RefineEstimate();
        if (FirstBlock >= Document.BlockCount) return;
        FindPlace();
        // A table that is cut there, out of view, may be of another height than it is as a whole.
        if (FirstBlock < viewable.First) Top += Document.BlockHeight(FirstBlock) - measuredHeights[0];
    }

    void RefineEstimate()
    {
        if (measuredLines == 0 || measuredCodepoints == 0) return;
        var (width, perLine) = ((float)(measuredAdvances / measuredCodepoints), (float)measuredCodepoints / measuredLines);
        // Short lines don't tell where longer ones are wrapped.
        if (!hasWrappedLines) perLine = Math.Max(perLine, estimateWidth / width);
        var measured = new LayoutEstimate
        {
            lineHeight = (float)(measuredLineHeights / measuredLines),
            codepointWidth = width,
            codepointsPerLine = text.WordWrap ? Math.Max(1, perLine) : float.PositiveInfinity,
        };
        if (!(measured.lineHeight > 0 && measured.codepointWidth > 0)) return;
        if (!HasDrifted(estimate.lineHeight, measured.lineHeight, hasEvenLines ? LeastDrift : AcceptedDrift) && !HasDrifted(estimate.codepointWidth, measured.codepointWidth)
            && !HasDrifted(estimate.codepointsPerLine, measured.codepointsPerLine)) return;
        estimate = measured;
        Document.RefineEstimate(estimate);
    }

    static bool HasDrifted(float current, float measured, float accepted = AcceptedDrift) => float.IsInfinity(current) || float.IsInfinity(measured)
        ? current != measured
        : Math.Abs(current - measured) > Math.Max(current, 0.001f) * accepted;
}
