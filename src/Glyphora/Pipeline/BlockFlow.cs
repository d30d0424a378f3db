namespace Halvane;

/// <summary>
/// Boxes inside a text, such as tables: where they are, how wide they become, and which lines stand in them. Widths come from outside to inside and
/// heights the other way, so each step goes through the boxes by their depth.
/// </summary>
sealed class BlockFlow(GlyphoraBuffers buffers)
{
    /// <summary>Keeps what is exactly as wide as its frame from being wrapped.</summary>
    const float FrameTolerance = 0.05f;

    PooledBuffer<ParagraphBox> paragraphBoxes;
    int maxDepth;

    public bool HasAny => buffers.layoutBlocks.count > 0;

    /// <summary>The box that each paragraph is wrapped in.</summary>
    public ReadOnlySpan<ParagraphBox> ParagraphBoxes => HasAny ? paragraphBoxes.Span : default;

    public void Return() => paragraphBoxes.Return();

    /// <summary>Declares a box, in answer to <see cref="TextProcessor.Shaped"/>. Its frames follow before the next one.</summary>
    public int Add(ILayoutBlockOwner owner, int cpStart, int cpEnd, HorizontalAlignment? alignment, bool rtl)
    {
        ArgumentNullException.ThrowIfNull(owner);
        if (cpStart < 0 || cpStart >= cpEnd || cpEnd > buffers.codepoints.count)
            throw new ArgumentOutOfRangeException(
                nameof(cpStart), $"Block range [{cpStart}, {cpEnd}) is outside the text of {buffers.codepoints.count} codepoints.");
        buffers.layoutBlocks.Add(new()
        {
            owner = owner, cpStart = cpStart, cpEnd = cpEnd, frameStart = buffers.layoutFrames.count, parentFrame = -1, alignment = alignment, rtl = rtl,
        });
        return buffers.layoutBlocks.count - 1;
    }

    /// <summary>
    /// Declares whole paragraphs of the latest box that are broken at a width of their own. At the end of the text there may be none but the empty line.
    /// </summary>
    public int AddFrame(int block, int cpStart, int cpEnd)
    {
        if (block != buffers.layoutBlocks.count - 1)
            throw new InvalidOperationException($"Frames belong to the last block declared; block {block} is not it.");
        ref var owner = ref buffers.layoutBlocks[block];
        var isWhole = cpStart < cpEnd ? buffers.IsParagraphStart(cpStart) && buffers.IsParagraphEnd(cpEnd) : cpStart == cpEnd && cpEnd == buffers.codepoints.count;
        if (cpStart < owner.cpStart || cpEnd > owner.cpEnd || !isWhole)
            throw new InvalidOperationException(
                $"Frame [{cpStart}, {cpEnd}) must cover whole paragraphs inside block [{owner.cpStart}, {owner.cpEnd}).");
        buffers.layoutFrames.Add(new() { block = block, cpStart = cpStart, cpEnd = cpEnd });
        owner.frameCount++;
        return buffers.layoutFrames.count - 1;
    }

    float StartMarginAt(int cp) => cp < buffers.startMargins.count ? buffers.startMargins[cp] : 0;

    /// <summary>How far a box is indented in what it stands in.</summary>
    float IndentOf(in LayoutBlock block) => StartMarginAt(block.cpStart) - (block.parentFrame < 0 ? 0 : MarginBaseOf(block.parentFrame));

    float MarginBaseOf(int frame) => StartMarginAt(buffers.layoutBlocks[buffers.layoutFrames[frame].block].cpStart);

    /// <summary>
    /// A box belongs to the shortest frame around it, and of equal ones to that of the innermost box. Of two boxes over the same text, the one
    /// declared first is the outer one.
    /// </summary>
    void ResolveNesting()
    {
        var blocks = buffers.layoutBlocks.Span;
        for (var i = 0; i < blocks.Length; i++)
        {
            ref var block = ref blocks[i];
            block.parentFrame = -1;
            var innermost = (Frame: int.MaxValue, Block: int.MaxValue);
            for (var k = 0; k < buffers.layoutFrames.count; k++)
            {
                ref readonly var frame = ref buffers.layoutFrames[k];
                if (frame.cpStart > block.cpStart || frame.cpEnd < block.cpEnd) continue;
                ref readonly var other = ref blocks[frame.block];
                var lengths = (Frame: frame.cpEnd - frame.cpStart, Block: other.cpEnd - other.cpStart);
                if (frame.block >= i && lengths.Block == block.cpEnd - block.cpStart || lengths.CompareTo(innermost) > 0) continue;
                innermost = lengths;
                block.parentFrame = k;
            }
        }

        maxDepth = 0;
        foreach (ref var block in blocks)
        {
            block.depth = 0;
            for (var frame = block.parentFrame; frame >= 0; frame = blocks[buffers.layoutFrames[frame].block].parentFrame) block.depth++;
            maxDepth = Math.Max(maxDepth, block.depth);
        }
    }

    /// <summary>Finds the least width of the boxes in the text's own flow, and the width that they would like.</summary>
    void Measure(in LineBreakInput input, out float rootMin, out float rootMax)
    {
        ResolveNesting();
        AssignParagraphsToFrames();
        foreach (ref var frame in buffers.layoutFrames.Span) frame.minContent = frame.maxContent = 0;
        for (var i = 0; i < buffers.paragraphs.count; i++)
        {
            var index = buffers.paragraphFrames[i];
            if (index < 0) continue;
            ref readonly var paragraph = ref buffers.paragraphs[i];
            ref var frame = ref buffers.layoutFrames[index];
            LineBreaker.MeasureIntrinsic(
                input, paragraph.cpStart, paragraph.CpEnd, MarginBaseOf(index), ref frame.minContent, ref frame.maxContent);
        }

        (rootMin, rootMax) = (0, 0);
        for (var depth = maxDepth; depth >= 0; depth--)
            for (var i = 0; i < buffers.layoutBlocks.count; i++)
            {
                ref var block = ref buffers.layoutBlocks[i];
                if (block.depth != depth) continue;
                block.owner.MeasureBlock(buffers, i, out block.minWidth, out block.maxWidth);
                ref var min = ref block.parentFrame < 0 ? ref rootMin : ref buffers.layoutFrames[block.parentFrame].minContent;
                ref var max = ref block.parentFrame < 0 ? ref rootMax : ref buffers.layoutFrames[block.parentFrame].maxContent;
                min = Math.Max(min, IndentOf(block) + block.minWidth);
                max = Math.Max(max, IndentOf(block) + block.maxWidth);
            }
    }

    void AssignParagraphsToFrames()
    {
        buffers.paragraphFrames.SetCount(buffers.paragraphs.count);
        buffers.paragraphFrames.Span.Fill(-1);
        // Inner frames come later and take their paragraphs from the outer ones.
        for (var depth = 0; depth <= maxDepth; depth++)
            for (var i = 0; i < buffers.layoutFrames.count; i++)
            {
                ref readonly var frame = ref buffers.layoutFrames[i];
                if (buffers.layoutBlocks[frame.block].depth != depth) continue;
                for (var k = buffers.ParagraphAt(frame.cpStart); (uint)k < (uint)buffers.paragraphs.count && buffers.paragraphs[k].cpStart < frame.cpEnd; k++)
                    buffers.paragraphFrames[k] = i;
            }
    }

    /// <summary>The width that the boxes in the text's own flow would like, on lines without end.</summary>
    public float NaturalWidth(in LineBreakInput input)
    {
        Measure(input, out _, out var width);
        return width;
    }

    /// <summary>The width of the widest box in the text's own flow, once arranged.</summary>
    public float ArrangedWidth()
    {
        var width = 0f;
        foreach (ref readonly var block in buffers.layoutBlocks.Span)
            if (block.parentFrame < 0) width = Math.Max(width, block.width + StartMarginAt(block.cpStart));
        return width;
    }

    /// <summary>Gives all boxes and frames their widths, the outer ones first, and each paragraph the box that it is wrapped in.</summary>
    public void Arrange(float maxWidth, in LineBreakInput input, out float rootDemand)
    {
        KeepFrameBreaks();
        Measure(input, out rootDemand, out _);
        for (var depth = 0; depth <= maxDepth; depth++)
            for (var i = 0; i < buffers.layoutBlocks.count; i++)
            {
                ref readonly var block = ref buffers.layoutBlocks[i];
                if (block.depth != depth) continue;
                var available = block.parentFrame >= 0 ? buffers.layoutFrames[block.parentFrame].width
                    : TextProcessSettings.IsUnbounded(maxWidth) ? float.PositiveInfinity
                    : maxWidth;
                block.owner.ArrangeBlock(buffers, i, Math.Max(0, available - IndentOf(block)));
            }

        paragraphBoxes.SetCount(buffers.paragraphs.count);
        for (var i = 0; i < buffers.paragraphs.count; i++)
            paragraphBoxes[i] = buffers.paragraphFrames[i] is >= 0 and var frame
                ? new(frame, buffers.layoutFrames[frame].width + FrameTolerance, MarginBaseOf(frame))
                : ParagraphBox.Root;
    }

    /// <summary>Hidden text must not join a frame with what stands before or behind it.</summary>
    void KeepFrameBreaks()
    {
        foreach (ref readonly var frame in buffers.layoutFrames.Span)
        {
            if (frame.cpStart > 0) buffers.breakOpportunities[frame.cpStart] = LineBreakType.Mandatory;
            if (frame.cpEnd < buffers.codepoints.count) buffers.breakOpportunities[frame.cpEnd] = LineBreakType.Mandatory;
        }
    }

    /// <summary>Tells the frames which lines are theirs.</summary>
    public void AssignLines()
    {
        for (var i = 0; i < buffers.layoutFrames.count; i++)
        {
            ref var frame = ref buffers.layoutFrames[i];
            frame.lineStart = buffers.FirstLineFrom(frame.cpStart);
            frame.lineCount = buffers.FirstLineFrom(frame.cpEnd) - frame.lineStart;
            if (frame.cpStart < frame.cpEnd || frame.lineStart == buffers.lines.count) continue;
            // It has only the empty line at the end of the text.
            frame.lineCount = 1;
            buffers.lines[frame.lineStart].frame = i;
        }
    }
}
