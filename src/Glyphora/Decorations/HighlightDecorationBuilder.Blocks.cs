using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// Lines that stand below each other as one shape. No shader knows that shape: it is made of triangles, with a fading fringe for a smooth
// edge. In this file a point's third coordinate is its coverage.
partial class HighlightDecorationBuilder
{
    /// <summary>Each of a rectangle's edges adds at most one to the three of a triangle.</summary>
    const int MostClippedCorners = 8;

    readonly RangeBlockGeometry blockGeometry = new();

    /// <summary>Makes room for round corners and for glyphs that lean out of their lines. Returns the radius that fits.</summary>
    float FitFramesToBlock()
    {
        var radius = style.Radius;
        foreach (var frame in lineFrames.Span) radius = Math.Min(radius, LargestRadius(frame.Bounds));
        foreach (ref var frame in lineFrames.Span) frame.Bounds = Grow(frame.Bounds, new(radius * CornerSafeInsetFactor));

        var line = 0;
        foreach (ref readonly var piece in pieces.Span)
        {
            if (lineFrames[line].LineIndex != piece.Fragment.LineIndex) line++;
            var (frame, seen) = (lineFrames[line].Bounds, VisualBounds(piece.Fragment, style.Radius));
            lineFrames[line].Bounds = piece.Fragment.IsRightToLeft
                ? Between(frame, Math.Min(frame.XMin, seen.XMin), frame.XMax)
                : Between(frame, frame.XMin, Math.Max(frame.XMax, seen.XMax));
        }
        return radius;
    }

    bool WriteBlocks(ref RangeMeshWriter writer, Rect whole, float radius, float fontSize)
    {
        var (seam, fringe) = (Math.Max(fontSize / 24, 0.5f), Math.Max(fontSize / 64, 0.5f));
        var hasDrawn = false;
        for (int first = 0, next; first < lineFrames.count; first = next)
        {
            // Lines that hardly touch are blocks of their own.
            for (next = first + 1; next < lineFrames.count && SharedWidth(lineFrames[next - 1].Bounds, lineFrames[next].Bounds) >= seam;)
                next++;
            var run = lineFrames.Span[first..next];
            if (run[0].Bounds is not { Width: > 0, Height: > 0 }) continue;
            blockGeometry.Build(run, radius, fringe);
            hasDrawn = true;
            if (style.Paint.mapping is PaintMapping.Line or PaintMapping.Glyph) WriteCells(ref writer, run, 2 * fringe);
            else WriteSurface(ref writer, whole);
        }
        return hasDrawn;

        static float SharedWidth(Rect a, Rect b) => Math.Min(a.XMax, b.XMax) - Math.Max(a.XMin, b.XMin);
    }

    void WriteSurface(ref RangeMeshWriter writer, Rect frame)
    {
        SetPaint(ref writer, frame);
        var first = -1;
        for (var i = 0; i < 2 * blockGeometry.Contour.Length; i++)
        {
            var point = SurfacePoint(i);
            first = writer.AddCoverageVertex(point.AsVector2(), point.Z) - i;
        }
        for (var i = 0; i < SurfaceTriangleCount; i++)
        {
            var (a, b, c) = SurfaceTriangle(i);
            writer.AddTriangle(first + a, first + b, first + c);
        }
    }

    /// <summary>Those of the contour and of the fringe's outer edge, in turns.</summary>
    Vector3 SurfacePoint(int index) =>
        index % 2 == 0 ? new(blockGeometry.Contour[index / 2], 1) : new(blockGeometry.OuterContour[index / 2], 0);

    int SurfaceTriangleCount => blockGeometry.Triangles.Length / 3 + 2 * blockGeometry.Contour.Length;

    /// <summary>Two for each edge of the fringe, then those of the inside.</summary>
    (int A, int B, int C) SurfaceTriangle(int index)
    {
        var points = 2 * blockGeometry.Contour.Length;
        if (index < points)
            return index % 2 == 0 ? (index, (index + 2) % points, (index + 3) % points) : ((index + 2) % points, index, index - 1);
        var corners = blockGeometry.Triangles[(3 * (index - points))..];
        return (2 * corners[0], 2 * corners[1], 2 * corners[2]);
    }

    /// <summary>
    /// Cuts the block into its lines or glyphs, for a paint that starts anew in each. The outer cells take all that lies beyond them.
    /// </summary>
    void WriteCells(ref RangeMeshWriter writer, ReadOnlySpan<RangeBlockBand> run, float margin)
    {
        var all = run[0].Bounds;
        foreach (var band in run) all = all.Including(band.Bounds);
        all = Grow(all, new(margin));
        for (var i = 0; i < run.Length; i++)
        {
            var (line, frame) = run[i];
            var top = i == 0 ? all.YMax : (run[i - 1].Bounds.Center.Y + frame.Center.Y) / 2;
            var bottom = i == run.Length - 1 ? all.YMin : (frame.Center.Y + run[i + 1].Bounds.Center.Y) / 2;
            var sections = new GlyphSections(glyphs.Span, line, all.XMin, all.XMax);
            if (sections.IsEmpty) WriteCell(ref writer, new(all.XMin, bottom), new(all.XMax, top), frame);
            while (sections.Next(out var glyph, out var left, out var right))
                WriteCell(ref writer, new(left, bottom), new(right, top), glyph);
        }
    }

    void WriteCell(ref RangeMeshWriter writer, Vector2 min, Vector2 max, Rect frame)
    {
        SetPaint(ref writer, frame);
        Span<Vector3> corners = stackalloc Vector3[MostClippedCorners], spare = stackalloc Vector3[MostClippedCorners];
        for (var i = 0; i < SurfaceTriangleCount; i++)
        {
            var (a, b, c) = SurfaceTriangle(i);
            (corners[0], corners[1], corners[2]) = (SurfacePoint(a), SurfacePoint(b), SurfacePoint(c));
            var count = Clip(corners[..3], spare, Vector3.UnitX, min.X);
            count = Clip(spare[..count], corners, -Vector3.UnitX, -max.X);
            count = Clip(corners[..count], spare, Vector3.UnitY, min.Y);
            count = Clip(spare[..count], corners, -Vector3.UnitY, -max.Y);
            if (count < 3) continue;

            var first = -1;
            for (var k = 0; k < count; k++) first = writer.AddCoverageVertex(corners[k].AsVector2(), corners[k].Z) - k;
            for (var k = 2; k < count; k++) writer.AddTriangle(first, first + k - 1, first + k);
        }
    }

    /// <summary>Keeps what of a convex polygon lies at least so far in a direction.</summary>
    static int Clip(ReadOnlySpan<Vector3> polygon, Span<Vector3> result, Vector3 direction, float edge)
    {
        var count = 0;
        for (var i = 0; i < polygon.Length; i++)
        {
            var (from, to) = (polygon[(i + polygon.Length - 1) % polygon.Length], polygon[i]);
            var (fromDepth, toDepth) = (Vector3.Dot(from, direction) - edge, Vector3.Dot(to, direction) - edge);
            if (fromDepth * toDepth < 0) result[count++] = Vector3.Lerp(from, to, fromDepth / (fromDepth - toDepth));
            if (toDepth >= 0) result[count++] = to;
        }
        return count;
    }
}
