using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Finds places of a text. Points count from the upper left corner of its box, y pointing down.</summary>
static class SelectionHitTest
{
    /// <summary>The line that holds a code point, the last one for the end of the text, or -1 without lines.</summary>
    /// <param name="codepoint">The code point.</param>
    /// <param name="lines">The lines.</param>
    /// <param name="upstream">Prefers the line that ends there to the one that begins there.</param>
    public static int FindLineAtCodepoint(int codepoint, ReadOnlySpan<TextLine> lines, bool upstream = false)
    {
        var (low, high, found) = (0, lines.Length - 1, lines.Length - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (lines[middle].range.Contains(codepoint))
            {
                found = middle;
                break;
            }
            if (codepoint >= lines[middle].range.start) low = middle + 1;
            else high = middle - 1;
        }
        return upstream && found > 0 && lines[found].range.start == codepoint ? found - 1 : found;
    }

    /// <param name="point">In the component's own space.</param>
    /// <param name="box">The part of it that the text fills.</param>
    /// <param name="buffers">The laid out text.</param>
    public static int FindLineAtLocalPoint(Vector2 point, Rect box, GlyphoraBuffers buffers) => FindLineAt(point.X - box.XMin, box.YMax - point.Y, buffers);

    /// <summary>The nearest line to a point. A point between two lines belongs to the upper one.</summary>
    public static int FindLineAt(float x, float y, GlyphoraBuffers buffers)
    {
        var lines = buffers.lines.Span;
        if (lines.Length < 2) return 0;
        if (!buffers.HasLineGeometry) return lines.Length - 1;
        var (low, high, found) = (0, lines.Length - 2, lines.Length - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (FlowTop(buffers, middle + 1) <= y) low = middle + 1;
            else (high, found) = (middle - 1, middle);
        }
        return lines[found].frame < 0 ? found : FindLineInBlock(TextLayout.RootBlockOf(buffers, lines[found].frame), x, y, buffers);
    }

    /// <summary>
    /// A block is one step of the text around it. Letters of another size reach less far up from their baseline, or farther, and what needs room above
    /// its line has it.
    /// </summary>
    public static float FlowTop(GlyphoraBuffers buffers, int index)
    {
        ref readonly var line = ref buffers.lines[index];
        if (line.frame >= 0) return buffers.layoutBlocks[TextLayout.RootBlockOf(buffers, line.frame)].top;
        var size = LargestSize(line, buffers);
        if (size == 1 && line.overReserve == 0) return line.top;
        var ascent = line.baseline - line.top;
        var top = line.baseline - Math.Max(ascent * size, line.overReserve > 0 ? ascent + line.overReserve : 0);
        return index > 0 ? Math.Max(top, buffers.lines[index - 1].baseline) : top;
    }

    /// <summary>As a share of the text's own size. What stands for something else has room of its own.</summary>
    static float LargestSize(in TextLine line, GlyphoraBuffers buffers)
    {
        if (buffers.AttributeArray<float>(AttributeKeys.Size) is not { } sizes) return 1;
        var (largest, start, end) = (0f, line.range.start, Math.Min(LineCaretEnd(line, buffers), sizes.Length));
        if (start >= end) return buffers.SizeOfEmptyLine(start, sizes);
        for (var i = start; i < end; i++)
            if (!HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, i, HiddenClusterBits.Replacement))
                largest = Math.Max(largest, sizes[i] > 0 ? sizes[i] : 1);
        return largest > 0 ? largest : 1;
    }

    static int FindLineInBlock(int block, float x, float y, GlyphoraBuffers buffers)
    {
        while (true)
        {
            var nearest = NearestFrame(buffers.layoutBlocks[block], x, y, buffers);
            if (nearest < 0) return FirstLineAtOrAfter(buffers.layoutBlocks[block].cpStart, buffers);

            ref readonly var frame = ref buffers.layoutFrames[nearest];
            var (found, nested) = (frame.lineStart, -1);
            for (var i = frame.lineStart; i < frame.lineStart + frame.lineCount; i++)
            {
                ref readonly var line = ref buffers.lines[i];
                if (line.frame == nearest)
                {
                    found = i;
                    if (y < line.bottom) return i;
                    continue;
                }
                var inner = NestedBlockOf(nearest, i, buffers);
                ref readonly var box = ref buffers.layoutBlocks[inner];
                if (y >= box.top && y < box.top + box.height)
                {
                    nested = inner;
                    break;
                }
                while (i + 1 < frame.lineStart + frame.lineCount && buffers.lines[i + 1].range.start < box.cpEnd) i++;
            }
            if (nested < 0) return found;
            block = nested;
        }
    }

    /// <summary>Beside the cells of a row that has fewer than others, whoever points there means that row, however near the next one is.</summary>
    static int NearestFrame(in LayoutBlock block, float x, float y, GlyphoraBuffers buffers)
    {
        var (nearest, least) = (-1, (IsInOtherRow: true, Distance: float.PositiveInfinity));
        for (var i = block.frameStart; i < block.frameStart + block.frameCount; i++)
        {
            ref readonly var frame = ref buffers.layoutFrames[i];
            if (frame.lineCount == 0) continue;
            var top = frame.top - frame.y + frame.boxY;
            var beside = new Vector2(Outside(x, frame.left, frame.right), Outside(y, top, top + frame.boxHeight));
            var away = (beside.Y > 0, beside.LengthSquared());
            if (away.CompareTo(least) < 0) (nearest, least) = (i, away);
        }
        return nearest;

        static float Outside(float value, float min, float max) => Math.Max(0, Math.Max(min - value, value - max));
    }

    /// <summary>The block in a frame that holds a line, however deep the line lies in it.</summary>
    static int NestedBlockOf(int frame, int line, GlyphoraBuffers buffers)
    {
        var start = buffers.lines[line].range.start;
        for (var i = 0; i < buffers.layoutBlocks.count; i++)
        {
            if (start < buffers.layoutBlocks[i].cpStart || start >= buffers.layoutBlocks[i].cpEnd) continue;
            for (var block = i; ; block = buffers.layoutFrames[buffers.layoutBlocks[block].parentFrame].block)
            {
                if (buffers.layoutBlocks[block].parentFrame == frame) return block;
                if (buffers.layoutBlocks[block].parentFrame < 0) break;
            }
        }
        throw new InvalidOperationException($"Line {line} lies in frame {frame} but in none of its blocks.");
    }

    static int FirstLineAtOrAfter(int codepoint, GlyphoraBuffers buffers)
    {
        var (low, high) = (0, buffers.lines.count - 1);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (buffers.lines[middle].range.start >= codepoint) high = middle;
            else low = middle + 1;
        }
        return low;
    }

    /// <summary>Where the caret stops on a line: before what ends it.</summary>
    public static int LineCaretEnd(in TextLine line, GlyphoraBuffers? buffers)
    {
        var last = line.range.End - 1;
        return line.range.length > 0 && last < buffers?.codepoints.count && UnicodeData.IsMandatoryBreakChar(buffers.codepoints[last]) ? last : line.range.End;
    }

    /// <summary>The place for the caret that is nearest to a point of a line. It never stands inside a character.</summary>
    /// <param name="text">The text.</param>
    /// <param name="lineIndex">The line.</param>
    /// <param name="x">The point.</param>
    /// <param name="lines">All lines.</param>
    /// <param name="isUpstream">The caret stands with what comes before it: the line is wrapped there, or the direction changes.</param>
    public static int FindCodepointAtX(GlyphoraBase text, int lineIndex, float x, ReadOnlySpan<TextLine> lines, out bool isUpstream)
    {
        isUpstream = false;
        ref readonly var line = ref lines[lineIndex];
        var glyphs = text.ResultGlyphs;
        if (text.Buffers is not { } buffers || line.glyphCount == 0 || line.glyphStart < 0 || line.glyphStart + line.glyphCount > glyphs.Length) return line.range.start;

        var (start, end) = (line.range.start, LineCaretEnd(line, buffers));
        var (leftmost, rightmost) = (new Edge(float.PositiveInfinity, start, false), new Edge(float.NegativeInfinity, start, false));
        var (best, isInside, distance) = (leftmost, false, float.PositiveInfinity);
        foreach (ref readonly var glyph in glyphs.Slice(line.glyphStart, line.glyphCount))
        {
            var isRtl = buffers.IsRtlLevelAt(glyph.cluster);
            var (before, inside) = (glyph.cluster, NextGrapheme(buffers, glyph.cluster));
            // A character without a width may be a part of a ligature.
            var behind = inside < buffers.cpWidths.count && buffers.cpWidths[inside] == 0 ? Math.Max(inside, buffers.ClusterAt(before).End) : inside;
            var left = new Edge(glyph.left, isRtl ? behind : before, isRtl);
            var right = new Edge(glyph.right, isRtl ? before : behind, isRtl);
            if (left.X < leftmost.X) leftmost = left;
            if (right.X > rightmost.X) rightmost = right;

            var contains = x >= glyph.left && x <= glyph.right;
            Offer(left);
            for (; inside < behind; inside = NextGrapheme(buffers, inside))
            {
                var share = CaretGeometry.ShareBefore(text, inside, before, behind);
                Offer(new(float.Lerp(glyph.left, glyph.right, isRtl ? 1 - share : share), inside, isRtl));
            }
            Offer(right);

            void Offer(Edge edge)
            {
                var away = Math.Abs(edge.X - x);
                if (contains == isInside ? away < distance : contains) (best, isInside, distance) = (edge, contains, away);
            }
        }

        var (lineLeft, lineRight) = line.IsRtl ? (end, start) : (start, end);
        if (x > rightmost.X) best = rightmost.IsRtl == line.IsRtl ? rightmost with { Caret = lineRight } : rightmost;
        else if (x < leftmost.X) best = leftmost.IsRtl == line.IsRtl ? leftmost with { Caret = lineLeft } : leftmost;
        var caret = Math.Clamp(best.Caret, start, Math.Max(start, end));
        while (caret > 0 && caret < buffers.graphemeBreaks.count && !buffers.graphemeBreaks[caret]) caret--;
        isUpstream = caret > start && caret < buffers.codepoints.count && (caret == line.range.End || best.IsRtl != buffers.IsRtlLevelAt(caret));
        return caret;
    }

    static int NextGrapheme(GlyphoraBuffers buffers, int codepoint)
    {
        do codepoint++;
        while (codepoint < buffers.graphemeBreaks.count && !buffers.graphemeBreaks[codepoint]);
        return Math.Min(codepoint, buffers.codepoints.count);
    }

    /// <summary>A side of a glyph, and the caret there.</summary>
    readonly record struct Edge(float X, int Caret, bool IsRtl);
}
