/*
 * Places blocks and their frames, and the lines in them. When there are blocks, Run calls PlaceBox
 * for each line in order: the first line of a root block has the whole tree below it positioned,
 * and the lines after it only read their frame. rootBlock carries the block of the line before, so
 * that whatever follows can start at its bottom. BandBottom comes last, as it needs the tops of
 * later lines.
 */
namespace Halvane;

// Boxes inside the text, such as tables, and the lines in their frames.
partial struct TextLayout
{
    /// <summary>The block of the text's own flow around a frame.</summary>
    public static int RootBlockOf(GlyphoraBuffers buffers, int frame)
    {
        // Climbs from block to parent frame until a block has no parent, which a negative
        // parentFrame marks.
        var block = buffers.layoutFrames[frame].block;
        while (buffers.layoutBlocks[block].parentFrame is >= 0 and var parent) block = buffers.layoutFrames[parent].block;
        return block;
    }

    /// <summary>Where a line is aligned: in its frame, or in the text's own box. Sets its baseline.</summary>
    (float Left, float Width) PlaceBox(int index)
    {
        ref var line = ref buffers.lines[index];
        if (line.frame < 0)
        {
            // Run's baseline stands still while lines are in frames, so the first line after a
            // block is measured from the block's bottom instead. There is a line before it,
            // because only an earlier line can have set rootBlock.
            if (rootBlock >= 0) line.baseline = BottomOf(rootBlock) + buffers.lines[index - 1].gap + line.boxAbove;
            rootBlock = -1;
            return (0, settings.maxWidth);
        }

        var block = RootBlockOf(buffers, line.frame);
        if (block != rootBlock) PlaceRootBlock(block, index);
        ref readonly var frame = ref buffers.layoutFrames[line.frame];
        line.baseline = frame.top + line.frameBaseline;
        return (frame.left, frame.width * glyphScale);
    }

    void PlaceRootBlock(int block, int firstLine)
    {
        // The top is startY for the text's first line, else the bottom of the block or plain line
        // above, plus that line's gap.
        var top = startY;
        if (rootBlock >= 0) top = BottomOf(rootBlock) + buffers.lines[firstLine - 1].gap;
        else if (firstLine > 0)
        {
            ref readonly var above = ref buffers.lines[firstLine - 1];
            top = above.baseline + above.boxBelow + above.gap;
        }
        rootBlock = block;
        ref readonly var placed = ref buffers.layoutBlocks[block];
        var margin = MarginAt(placed.cpStart);
        var width = placed.width * glyphScale;
        // With maxWidth 300, margin 20 and width 200, 80 is free: centred, the block starts at 20
        // + 40 = 60. Right-to-left from its start it begins at 80, which leaves the margin on the
        // right.
        var left = isWidthBounded
            ? AlignedLeft(placed.alignment ?? settings.horizontalAlignment, placed.rtl, margin, settings.maxWidth - margin - width)
            : margin;
        PositionBlockTree(block, top, left);
        Include(left, left + width);
        Width = Math.Max(Width, width);
    }

    readonly void PositionBlockTree(int block, float top, float left)
    {
        ref var placed = ref buffers.layoutBlocks[block];
        (placed.top, placed.left) = (top, left);
        var (start, end) = (placed.frameStart, placed.frameStart + placed.frameCount);
        for (var i = start; i < end; i++)
        {
            ref var frame = ref buffers.layoutFrames[i];
            // Only horizontal sizes are scaled here; y is added as it is. At scale 0.5, x 40 and
            // width 100 in a block at 10 give left 30 and right 80.
            frame.left = frame.x * glyphScale + left;
            frame.right = frame.left + glyphScale * frame.width;
            frame.top = frame.y + top;
        }

        // Nested blocks come after the loop above, since they read the left and top it has just
        // set for their parent frames.
        for (var i = 0; i < buffers.layoutBlocks.count; i++)
        {
            ref readonly var child = ref buffers.layoutBlocks[i];
            if (child.parentFrame < start || child.parentFrame >= end) continue;
            ref readonly var frame = ref buffers.layoutFrames[child.parentFrame];
            // Both margins count from the text's edge, so the child is indented only by the
            // difference: 50 inside a parent with 20 gives 30.
            var indent = MarginAt(child.cpStart) - MarginAt(placed.cpStart);
            var free = glyphScale * (frame.width - child.width) - indent;
            PositionBlockTree(i, frame.top + child.flowY, frame.left + AlignedLeft(child.alignment ?? HorizontalAlignment.Start, child.rtl, indent, free));
        }
    }

    readonly float MarginAt(int codepoint) => codepoint < buffers.startMargins.count ? buffers.startMargins[codepoint] * glyphScale : 0;

    readonly float BottomOf(int block) => buffers.layoutBlocks[block].top + buffers.layoutBlocks[block].height;

    /// <summary>Where a line's band ends, in a text with blocks.</summary>
    readonly float BandBottom(int index)
    {
        ref readonly var line = ref buffers.lines[index];
        var isLast = index + 1 == buffers.lines.count;
        // Lines of one frame, or two plain lines, meet without a gap: the band reaches to the next
        // line's top.
        if (!isLast && buffers.lines[index + 1].frame == line.frame) return buffers.lines[index + 1].top;
        if (line.frame >= 0)
        {
            ref readonly var frame = ref buffers.layoutFrames[line.frame];
            // Taking y off the frame's top gives the block's top, from which boxY counts. Top 130,
            // y 30, boxY 25 and boxHeight 50 end at 175.
            return frame.top - frame.y + frame.boxY + frame.boxHeight;
        }
        return isLast ? line.baseline - font.Descender : buffers.layoutBlocks[RootBlockOf(buffers, buffers.lines[index + 1].frame)].top;
    }
}
