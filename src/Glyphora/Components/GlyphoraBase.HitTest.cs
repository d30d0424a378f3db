using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

// What of the text lies at a point, and where a part of it lies: a text that was just changed is laid out for the answer. Points of the window become points of
// the component, and these become points of the layout, which counts from the upper left corner of the text's box, y pointing down.
partial class GlyphoraBase
{
    static PooledBuffer<RangeBoundsEntry> rangeBounds;

    public int GlyphCount => ResultGlyphs.Length;

    /// <summary>The copies of the text that are shown.</summary>
    public virtual ContentRepeat PresentedRepeat => default;

    public bool TryPointerScreenToLocal(Vector2 screen, Camera? camera, out Vector2 local)
    {
        local = default;
        return (camera is not null || !IsWorldSpace) && Rect.TryGetLocalPoint(screen, camera, out local);
    }

    /// <summary>The glyph at a point of the window, or else the nearest one that isn't too far away.</summary>
    /// <param name="screen">The point.</param>
    /// <param name="camera">What the text is seen through; null for one that lies on the screen.</param>
    /// <param name="maxDistance">How far the middle of a glyph may be from the point.</param>
    public TextHitResult HitTestRange(Vector2 screen, Camera? camera, float maxDistance = TextPointers.MaxClickDistance)
    {
        ReadNow(withLines: true);
        if (GlyphCount == 0 || !TryGetLayoutPoint(screen, camera, out var point)) return TextHitResult.None;

        var (start, end) = (0, GlyphCount);
        var line = Buffers!.lines.count > 0 ? SelectionHitTest.FindLineAt(point.X, point.Y, Buffers) : -1;
        var isLineKnown = TryGetGlyphSpan(line, out var span);
        if (isLineKnown) (start, end) = (span.start, span.End);
        var glyphs = ResultGlyphs;
        for (var i = start; i < end; i++)
            if (point.X >= glyphs[i].left && point.X <= glyphs[i].right && point.Y >= glyphs[i].top && point.Y <= glyphs[i].bottom) return Hit(i, 0);
        if (!(maxDistance > 0)) return TextHitResult.None;

        if (isLineKnown && TryGetGlyphSpan(line - 1, out span)) start = span.start;
        if (isLineKnown && TryGetGlyphSpan(line + 1, out span)) end = span.End;
        var (nearest, least) = (-1, float.PositiveInfinity);
        for (var i = start; i < end; i++)
        {
            var middle = new Vector2(glyphs[i].left + glyphs[i].right, glyphs[i].top + glyphs[i].bottom) / 2;
            var distance = Vector2.DistanceSquared(middle, point);
            if (distance < least) (nearest, least) = (i, distance);
        }
        return MathF.Sqrt(least) <= maxDistance ? Hit(nearest, MathF.Sqrt(least)) : TextHitResult.None;

        TextHitResult Hit(int index, float distance) => new(index, ResultGlyphs[index].cluster, new(ResultGlyphs[index].x, ResultGlyphs[index].y), distance);
    }

    /// <summary>The place for a caret that is nearest to a point of the window.</summary>
    public int HitTestCaret(Vector2 screen, Camera? camera) => HitTestCaret(screen, camera, out _);

    /// <param name="screen">The point.</param>
    /// <param name="camera">What the text is seen through; null for one that lies on the screen.</param>
    /// <param name="isUpstream">The caret stands with what comes before it: at the end of a wrapped line, or where the direction changes.</param>
    public int HitTestCaret(Vector2 screen, Camera? camera, out bool isUpstream)
    {
        isUpstream = false;
        ReadNow(withLines: true);
        if (Buffers is not { lines.count: > 0 } || !TryGetLayoutPoint(screen, camera, out var point)) return 0;
        ReadOnlySpan<TextLine> lines = Buffers.lines.Span;
        var line = SelectionHitTest.FindLineAt(point.X, point.Y, Buffers);
        return SelectionHitTest.FindCodepointAtX(this, line, point.X, lines, out isUpstream);
    }

    /// <summary>Whether a point of the window lies on a line of the text, and not only somewhere in its rectangle.</summary>
    public bool IsOverText(Vector2 screen, Camera? camera)
    {
        ReadNow(withLines: true);
        if (GlyphCount == 0 || Buffers!.lines.count == 0 || !TryGetLayoutPoint(screen, camera, out var point)) return false;
        var index = SelectionHitTest.FindLineAt(point.X, point.Y, Buffers);
        if (!TryGetGlyphSpan(index, out _) || index == 0 && point.Y < TextProcessor!.FirstLineTop
            || index == Buffers.lines.count - 1 && point.Y > TextProcessor!.LastLineBottom) return false;
        ref readonly var line = ref Buffers.lines[index];
        var left = RangeGeometry.ContentLeft(this, line, ResultGlyphs);
        return point.X >= left && point.X <= left + line.widthPx;
    }

    /// <summary>The rectangles of a part of the text on the component, one or more for each line. <see cref="ToRendered"/> finds the part that is selected.</summary>
    /// <param name="start">The first code point.</param>
    /// <param name="end">The code point behind the last one.</param>
    /// <param name="results">Filled anew.</param>
    public void GetRangeBounds(int start, int end, List<Rect> results)
    {
        results.Clear();
        ReadNow(withLines: true);
        RangeGeometry.CollectBounds(this, start, end, RangeHeight.LineBox, ImageBounds.Translate(LayoutBox, WindowLocalOffset), ref rangeBounds);
        foreach (ref readonly var entry in rangeBounds.Span) results.Add(entry.Rect);
    }

    /// <summary>From any copy of the text to the one that was laid out.</summary>
    internal float FoldPresentedX(float x)
    {
        var copies = PresentedRepeat;
        if (!copies.IsActive) return x;
        var content = CommittedContentBounds;
        return x - copies.Offset(copies.CopyAt(x, LayoutBox.XMin + content.XMin - (copies.Period - content.Width) / 2));
    }

    bool TryGetLayoutPoint(Vector2 screen, Camera? camera, out Vector2 point)
    {
        var isOver = TryPointerScreenToLocal(screen, camera, out var local);
        local -= WindowLocalOffset;
        point = new(FoldPresentedX(local.X) - LayoutBox.XMin, LayoutBox.YMax - local.Y);
        return isOver;
    }

    bool TryGetGlyphSpan(int line, out TextRange span)
    {
        span = default;
        if ((uint)line >= (uint)Buffers!.lines.count) return false;
        span = new(Buffers.lines[line].glyphStart, Buffers.lines[line].glyphCount);
        return span is { start: >= 0, length: > 0 } && span.End <= GlyphCount;
    }
}
