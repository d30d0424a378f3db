namespace Halvane;

/// <summary>Puts the lines and boxes of a text one below the other: first in the innermost frames, at last in the text's own flow.</summary>
sealed class BlockStack(GlyphoraBuffers buffers)
{
    /// <summary>The text's own flow begins with a box instead of a line.</summary>
    public bool StartsText { get; private set; }
    public bool EndsText { get; private set; }

    public void ForgetEdges() => StartsText = EndsText = false;

    /// <summary>Says how far each line reaches around its baseline, while its advance is still its height.</summary>
    public void ComputeLineBoxes(LeadingDistribution distribution, float ascender, float descender)
    {
        foreach (ref var line in buffers.lines.Span)
        {
            var above = distribution switch
            {
                LeadingDistribution.LeadingBelow => ascender,
                LeadingDistribution.LeadingAbove => line.advance + descender,
                _ => (line.advance + ascender + descender) * 0.5f,
            };
            line.boxAbove = above + line.overReserve;
            line.boxBelow = line.advance - above + line.underReserve;
        }
    }

    /// <summary>Has all boxes placed and returns the height of the text.</summary>
    public float Place(float fontSize, float ascender, float descender)
    {
        var depth = 0;
        foreach (ref readonly var block in buffers.layoutBlocks.Span) depth = Math.Max(depth, block.depth);
        for (; depth >= 0; depth--)
            for (var i = 0; i < buffers.layoutBlocks.count; i++)
            {
                ref readonly var block = ref buffers.layoutBlocks[i];
                if (block.depth != depth) continue;
                for (var frame = 0; frame < block.frameCount; frame++) StackFrame(block.frameStart + frame);
                block.owner.PlaceBlock(buffers, i, fontSize);
            }
        return StackRootFlow(ascender, descender);
    }

    void StackFrame(int index)
    {
        ref var frame = ref buffers.layoutFrames[index];
        var (start, end) = (frame.lineStart, frame.lineStart + frame.lineCount);
        var bottom = 0f;
        var lineAbove = -1;
        float? firstBaseline = null, lastBaseline = null;
        for (var i = start; i < end; i++)
        {
            ref var line = ref buffers.lines[i];
            if (line.frame == index)
            {
                line.frameBaseline = lineAbove < 0 ? bottom + GapAbove(i) + line.boxAbove : buffers.lines[lineAbove].frameBaseline + buffers.lines[lineAbove].advance;
                lastBaseline = line.frameBaseline;
                lineAbove = i;
            }
            else
            {
                ref var block = ref BlockAt(index, line.range.start);
                block.flowY = (lineAbove < 0 ? bottom : BottomOfLine(lineAbove)) + GapAbove(i);
                bottom = block.flowY + block.height;
                lastBaseline = block.flowY + block.baseline;
                lineAbove = -1;
                i = Math.Min(buffers.FirstLineFrom(block.cpEnd), end) - 1;
            }
            firstBaseline ??= lastBaseline;
        }
        frame.contentHeight = lineAbove < 0 ? bottom : BottomOfLine(lineAbove);
        frame.firstBaseline = firstBaseline ?? frame.contentHeight;
        frame.lastBaseline = lastBaseline ?? frame.contentHeight;

        // Room that is kept below a paragraph is kept below the box that ends with it.
        float GapAbove(int line) => line > start ? buffers.lines[line - 1].gap : 0;
        float BottomOfLine(int line) => buffers.lines[line].frameBaseline + buffers.lines[line].boxBelow;
    }

    float StackRootFlow(float ascender, float descender)
    {
        // Counts from the first baseline, or from the top of a box that comes first.
        float baseline = 0, bottom = 0;
        var lineAbove = -1;
        for (var i = 0; i < buffers.lines.count; i++)
        {
            ref readonly var line = ref buffers.lines[i];
            EndsText = line.frame >= 0;
            if (i == 0) StartsText = EndsText;
            // An empty last cell belongs to the box before it.
            if (EndsText && line.range.length == 0) break;
            if (!EndsText)
            {
                if (lineAbove >= 0) baseline += buffers.lines[lineAbove].advance;
                else if (i > 0) baseline = bottom + buffers.lines[i - 1].gap + line.boxAbove;
                bottom = baseline - descender;
                lineAbove = i;
            }
            else
            {
                ref readonly var block = ref BlockAt(-1, line.range.start);
                if (lineAbove >= 0) bottom = baseline + buffers.lines[lineAbove].boxBelow;
                if (i > 0) bottom += buffers.lines[i - 1].gap;
                bottom += block.height;
                lineAbove = -1;
                i = buffers.FirstLineFrom(block.cpEnd) - 1;
            }
        }
        return StartsText ? bottom : bottom + ascender;
    }

    /// <summary>The box around a character that stands directly in a frame, or for -1 in the text's own flow.</summary>
    ref LayoutBlock BlockAt(int frame, int cp)
    {
        foreach (ref var block in buffers.layoutBlocks.Span)
            if (block.parentFrame == frame && cp >= block.cpStart && cp < block.cpEnd) return ref block;
        throw new InvalidOperationException(frame < 0
            ? $"Codepoint {cp} lies in a frame but in no block of the text's own flow."
            : $"Line at codepoint {cp} lies in frame {frame} but in none of its blocks.");
    }
}
