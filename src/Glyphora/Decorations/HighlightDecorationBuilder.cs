/*
 * Turns the glyphs or lines of a text range into coloured figures in a mesh writer. Build makes a
 * padded piece for each fragment, lets neighbouring lines adjust to each other, and joins the
 * pieces of each line into a line frame. From there WritePieces draws rounded rectangles, or, for
 * the Block geometry, FitFramesToBlock and WriteBlocks draw joined shapes from the frames. The
 * style, the paint and the buffers hold only the current range and are filled anew by each Build,
 * so the steps depend on their order and one builder can't draw two ranges at once.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Draws the highlight of a range. Keep one and use it again: it allocates nothing once it has room.</summary>
sealed partial class HighlightDecorationBuilder : IDisposable
{
    /// <summary>
    /// How far a round corner lies inside the square one, for each pixel of radius. Figures grow by that, so that they cut no glyph.
    /// </summary>
    const float CornerSafeInsetFactor = 0.2928932f;

    /// <summary>
    /// In the order of the fragments. The steps below count on the pieces of a line standing
    /// together, with line indices that rise.
    /// </summary>
    PooledBuffer<Piece> pieces;
    PooledBuffer<RangeBlockBand> lineFrames;

    /// <summary>Only when each glyph has a paint of its own, but no figure.</summary>
    PooledBuffer<RangeVisualFragment> glyphs;

    // The look of the range that is being drawn.
    ResolvedHighlightPresentation style;
    RangeDecorationPaint paint;

    /// <param name="Fragment">What it is drawn for.</param>
    /// <param name="Bounds">Where it is seen.</param>
    /// <param name="Corners">Those that are round.</param>
    /// <param name="TurnedBox">Set when the figure leans or turns with its glyphs: the box before their transform.</param>
    record struct Piece(RangeVisualFragment Fragment, Rect Bounds, RangeDecorationCorners Corners, Rect? TurnedBox);

    /// <summary>False when there was nothing to draw.</summary>
    public bool Build(
        RangeGeometryIndex geometry, int start, int end, float fontSize, in ResolvedHighlightPresentation presentation, int rampRow, ref RangeMeshWriter writer)
    {
        if (presentation.Tint.A == 0 || presentation.Paint.color.A == 0) return false;
        (style, paint) = (presentation, new(presentation.Paint, rampRow));
        var byGlyph = style.Geometry == GeometryMapping.Glyph;
        BuildPieces(byGlyph ? geometry.GetGlyphFragments(start, end, style.Height, true) : geometry.GetLineFragments(start, end, style.Height, true));
        if (pieces.count == 0) return false;
        if (!byGlyph && style.Merge > 0) MergeEdges();
        // Comes after the merging, since whether two lines overlap sideways depends on their final
        // edges, and before the line frames, which copy the heights.
        if (style is { Geometry: GeometryMapping.Range or GeometryMapping.Line, Height: RangeHeight.LineAdvance, Radius: 0, Padding.Y: 0 }) SeparateLines();

        // Emptied even when it isn't filled again: glyphs of the last range would make WritePieces
        // cut this one into sections.
        glyphs.FakeClear();
        if (!byGlyph && style.Paint.mapping == PaintMapping.Glyph)
            foreach (ref readonly var glyph in geometry.GetGlyphFragments(start, end, style.Height, true)) glyphs.Add(glyph);
        BuildLineFrames();

        // Has to come before the union below, because it grows the line frames that the union is
        // made of.
        var blockRadius = style.Geometry == GeometryMapping.Block ? FitFramesToBlock() : 0;
        var whole = style.Paint.mapping == PaintMapping.Block ? geometry.GetTextBlockBounds(style.Height) : UnionOfLines();
        if (style.Geometry == GeometryMapping.Block) return WriteBlocks(ref writer, whole, blockRadius, fontSize);
        WritePieces(ref writer, whole);
        return true;
    }

    public void Dispose()
    {
        pieces.Return();
        lineFrames.Return();
        glyphs.Return();
        blockGeometry.Return();
    }

    void BuildPieces(ReadOnlySpan<RangeVisualFragment> fragments)
    {
        pieces.FakeClear();
        var isBlock = style.Geometry == GeometryMapping.Block;
        foreach (ref readonly var fragment in fragments)
        {
            var corners = style.Geometry == GeometryMapping.Range ? EndsOf(fragment) : RangeDecorationCorners.All;
            // A piece without round corners, such as a middle line of a Range, needs no growth for
            // them. Block frames grow later, all by one common radius.
            var radius = corners == RangeDecorationCorners.None || isBlock ? 0 : style.Radius;
            var box = Expand(fragment.LayoutBounds, radius);
            pieces.Add(isBlock
                ? new(fragment, box, corners, null)
                : new(fragment, VisualBounds(fragment, radius), corners, fragment.TransformKind == RangeVisualTransformKind.Uniform ? box : null));
        }
    }

    /// <summary>
    /// Gives each end of the range the side on which it lies. A line with the start on its left and
    /// the end on its right gets both sides, a line with neither end gets none.
    /// </summary>
    static RangeDecorationCorners EndsOf(in RangeVisualFragment fragment)
    {
        return Side(fragment.ContainsRangeStart, fragment.RangeStartOnRight) | Side(fragment.ContainsRangeEnd, fragment.RangeEndOnRight);

        static RangeDecorationCorners Side(bool isHere, bool isRight) =>
            !isHere ? RangeDecorationCorners.None : isRight ? RangeDecorationCorners.Right : RangeDecorationCorners.Left;
    }

    /// <summary>
    /// Padding is added before a uniform transform, so it turns and scales with the glyphs. For
    /// other transforms it is added to the bounds that are already seen.
    /// </summary>
    Rect VisualBounds(in RangeVisualFragment fragment, float radius) => fragment.TransformKind switch
    {
        RangeVisualTransformKind.Identity => Expand(fragment.LayoutBounds, radius),
        RangeVisualTransformKind.Uniform => fragment.Transform.TransformBounds(Expand(fragment.LayoutBounds, radius)),
        _ => Expand(fragment.Bounds, radius),
    };

    Rect Expand(Rect rect, float radius)
    {
        var padded = Grow(rect, style.Padding);
        // Growing makes room for a larger radius, which LargestRadius takes into account. A box 20
        // high and wider than that allows 10 / 0.7071 = 14.14; it grows by 4.14 on each side, and
        // half its height is then 14.14, just that radius.
        return Grow(padded, new(Math.Min(radius, LargestRadius(padded)) * CornerSafeInsetFactor));
    }

    /// <summary>That which makes a rectangle fully round, once it has grown for it.</summary>
    static float LargestRadius(Rect rect) => Math.Max(Math.Min(rect.Width, rect.Height) / 2, 0) / (1 - CornerSafeInsetFactor);

    static Rect Grow(Rect rect, Vector2 by) => new(rect.Position - by, rect.Size + 2 * by);
    static Rect Between(Rect rect, float left, float right) => rect with { X = left, Width = right - left };

    void MergeEdges()
    {
        // WritePieces prefers the turned box to the bounds, so edges moved here would not show.
        // Merged highlights are therefore drawn upright.
        foreach (ref var piece in pieces.Span) piece.TurnedBox = null;
        for (var i = 1; i < pieces.count; i++)
        {
            if (pieces[i - 1].Fragment.LineIndex == pieces[i].Fragment.LineIndex) continue;
            var (upper, lower) = (pieces[i - 1].Bounds, pieces[i].Bounds);
            var both = upper.Including(lower);
            var (mergesLeft, mergesRight) =
                (Math.Abs(upper.XMin - lower.XMin) < style.Merge, Math.Abs(upper.XMax - lower.XMax) < style.Merge);
            // Both take the outer edge. The pass goes down once and compares with edges already
            // moved: with a Merge of 4, left edges at 10, 12 and 15 become 10, 10 and 15, as the
            // last is now 5 away.
            foreach (ref var piece in pieces.Span.Slice(i - 1, 2))
                piece.Bounds = Between(piece.Bounds, mergesLeft ? both.XMin : piece.Bounds.XMin, mergesRight ? both.XMax : piece.Bounds.XMax);
        }
    }

    /// <summary>
    /// A line with letters of another size may reach into the one below, and both colours would add up there. That one gives way: above its letters there
    /// is room.
    /// </summary>
    void SeparateLines()
    {
        // Looks back only as far as the line directly above; the first piece from further up ends
        // the search.
        for (var i = 1; i < pieces.count; i++)
            for (var k = i - 1; k >= 0 && pieces[k].Fragment.LineIndex >= pieces[i].Fragment.LineIndex - 1; k--)
            {
                var (upper, lower) = (pieces[k].Bounds, pieces[i].Bounds);
                if (pieces[k].Fragment.LineIndex == pieces[i].Fragment.LineIndex || upper.XMin >= lower.XMax || lower.XMin >= upper.XMax
                    || upper.YMin <= lower.YMin || upper.YMin >= lower.YMax) continue;
                // Y grows upwards, so the lower piece keeps its bottom and loses height at its
                // top. If it spans 0 to 20 and the upper one begins at 18, it becomes 18 high.
                // Where the upper one reaches down to its bottom or beyond, it was skipped above,
                // as no height would be left.
                pieces[i].Bounds = lower with { Height = upper.YMin - lower.YMin };
                // The box before the transform shrinks in the same proportion, here to 18/20 of
                // its height. The copy in lower still has the old height.
                if (pieces[i].TurnedBox is { } box) pieces[i].TurnedBox = box with { Height = box.Height * pieces[i].Bounds.Height / lower.Height };
            }
    }

    void BuildLineFrames()
    {
        lineFrames.FakeClear();
        foreach (ref readonly var piece in pieces.Span)
        {
            if (lineFrames.Span is [.., var last] && last.LineIndex == piece.Fragment.LineIndex)
                lineFrames.Span[^1].Bounds = last.Bounds.Including(piece.Bounds);
            else lineFrames.Add(new(piece.Fragment.LineIndex, piece.Bounds));
        }
    }

    Rect UnionOfLines()
    {
        // Starts from a real frame, so that the origin isn't included. There is at least one, as
        // Build has returned by now if there were no pieces.
        var all = lineFrames[0].Bounds;
        foreach (var frame in lineFrames.Span) all = all.Including(frame.Bounds);
        return all;
    }

    void WritePieces(ref RangeMeshWriter writer, Rect whole)
    {
        var line = 0;
        foreach (ref readonly var piece in pieces.Span)
        {
            // One step is enough, because the frames were made from these same pieces in this
            // order.
            if (lineFrames[line].LineIndex != piece.Fragment.LineIndex) line++;
            var sections = new GlyphSections(glyphs.Span, piece.Fragment.LineIndex, piece.Bounds.XMin, piece.Bounds.XMax);
            if (sections.IsEmpty)
            {
                SetPaint(ref writer, style.Paint.mapping switch { PaintMapping.Line => lineFrames[line].Bounds, PaintMapping.Glyph => piece.Bounds, _ => whole });
                // The turned box still needs its transform, whereas the bounds already contain it.
                writer.AddRoundedRect(piece.TurnedBox ?? piece.Bounds, style.Radius, piece.Corners, piece.TurnedBox is null ? default : piece.Fragment.Transform);
            }
            while (sections.Next(out var glyph, out var left, out var right))
            {
                SetPaint(ref writer, glyph);
                // Each section is given the whole piece along with its own stretch, so the round
                // corners remain those of the piece.
                writer.AddRoundedRectSection(piece.Bounds, Between(piece.Bounds, left, right), style.Radius, piece.Corners);
            }
        }
    }

    void SetPaint(ref RangeMeshWriter writer, Rect frame) => writer.SetPaint(paint, frame, style.Order, style.Tint);

    /// <summary>Shares a stretch of a line out among the glyphs in it, with the borders halfway between them.</summary>
    ref struct GlyphSections
    {
        readonly ReadOnlySpan<RangeVisualFragment> glyphs;
        readonly int line;
        readonly float min, max;
        int current;
        /// <summary>
        /// Where the last section ended and the next begins, so that no gap is left between them.
        /// </summary>
        float border;

        public GlyphSections(ReadOnlySpan<RangeVisualFragment> glyphs, int line, float min, float max)
        {
            this.glyphs = glyphs;
            (this.line, this.min, this.max, border) = (line, min, max, min);
            // Looked up at once, so that IsEmpty holds before the first call of Next.
            current = Find(0);
        }

        public readonly bool IsEmpty => current == glyphs.Length;

        public bool Next(out Rect glyph, out float left, out float right)
        {
            (glyph, left, right) = (default, border, border);
            if (IsEmpty) return false;
            glyph = glyphs[current].Bounds;
            current = Find(current + 1);
            // IsEmpty now tells whether another glyph follows. In a stretch from 0 to 30, glyphs
            // at 2–8, 12–18 and 20–28 get 0–10, 10–19 and 19–30. The clamp keeps a border from
            // going back behind the last one where glyphs overlap.
            right = border = IsEmpty ? max : Math.Clamp((glyph.XMax + glyphs[current].Bounds.XMin) / 2, left, max);
            return true;
        }

        readonly int Find(int from)
        {
            // Passes over glyphs of other lines and those that merely touch the stretch from
            // outside.
            while (from < glyphs.Length && !(glyphs[from].LineIndex == line && min < glyphs[from].Bounds.XMax && glyphs[from].Bounds.XMin < max))
                from++;
            return from;
        }
    }
}
