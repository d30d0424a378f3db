using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Where a range lies on one line.</summary>
record struct RangeBlockBand(int LineIndex, Rect Bounds);

/// <summary>
/// The one shape around lines that stand below each other: it follows their steps, with every corner rounded, inward ones too. The outputs
/// hold until the next build.
/// </summary>
sealed class RangeBlockGeometry
{
    const float SameSquared = 1e-8f, Flat = 1e-6f;

    /// <summary>An arc gets a segment for so many pixels of its length.</summary>
    const float ArcStep = 3;
    const int MostArcSegments = 16;

    PooledBuffer<Vector2> rawContour, contour, outerContour;
    PooledBuffer<int> polygon, triangles;

    /// <summary>Counter-clockwise.</summary>
    public ReadOnlySpan<Vector2> Contour => contour.Span;

    /// <summary>For each point of the contour, the one a fringe's width outside of it.</summary>
    public ReadOnlySpan<Vector2> OuterContour => outerContour.Span;

    /// <summary>The triangles of the inside, as indices into the contour.</summary>
    public ReadOnlySpan<int> Triangles => triangles.Span;

    /// <summary>The bands go from the top down. Those with a gap between them are changed to meet.</summary>
    public void Build(Span<RangeBlockBand> bands, float radius, float fringeWidth)
    {
        rawContour.count = contour.count = outerContour.count = polygon.count = triangles.count = 0;
        if (bands.IsEmpty) return;

        CloseGaps(bands);
        CloseNotches(bands);
        TraceSteps(bands);
        Simplify(ref rawContour, 1e-5f);
        if (rawContour.count < 3) throw new InvalidOperationException("A connected range block requires at least three contour vertices.");
        if (SignedArea(rawContour.Span) < 0) rawContour.Span.Reverse();

        for (var i = 0; i < rawContour.count; i++) AddCorner(Around(rawContour.Span, i), Math.Max(radius, 0));
        Simplify(ref contour, Flat);
        if (contour.count < 3)
            throw new InvalidOperationException("A connected range block requires at least three rounded contour vertices.");

        Triangulate();
        for (var i = 0; i < contour.count; i++) outerContour.Add(Outside(Around(Contour, i), Math.Max(fringeWidth, 0.01f)));
    }

    public void Return()
    {
        rawContour.Return();
        contour.Return();
        outerContour.Return();
        polygon.Return();
        triangles.Return();
    }

    static void CloseGaps(Span<RangeBlockBand> bands)
    {
        for (var i = 1; i < bands.Length; i++)
        {
            var (upper, lower) = (bands[i - 1].Bounds, bands[i].Bounds);
            if (upper.YMin <= lower.YMax) continue;
            var middle = (upper.YMin + lower.YMax) / 2;
            bands[i - 1].Bounds = upper with { Y = middle, Height = upper.YMax - middle };
            bands[i].Bounds = lower with { Height = middle - lower.YMin };
        }
    }

    /// <summary>
    /// High lines around a low one may overlap each other, or reach beyond it: the low one takes what they cover on both of its sides, for the steps
    /// must go down from line to line.
    /// </summary>
    static void CloseNotches(Span<RangeBlockBand> bands)
    {
        for (var i = 1; i < bands.Length; i++) Reach(ref bands[i], bands[i - 1].Bounds.YMin);
        for (var i = bands.Length - 1; i > 0; i--) Reach(ref bands[i - 1], bands[i].Bounds.YMax);
        for (var lower = 2; lower < bands.Length; lower++)
            for (var upper = lower - 2; upper >= 0 && bands[upper].Bounds.YMin < bands[lower].Bounds.YMax; upper--)
            {
                var (a, b) = (bands[upper].Bounds, bands[lower].Bounds);
                var (left, right) = (Math.Max(a.XMin, b.XMin), Math.Min(a.XMax, b.XMax));
                if (left >= right) continue;
                foreach (ref var low in bands[(upper + 1)..lower]) low.Bounds = low.Bounds.Including(low.Bounds with { X = left, Width = right - left });
            }

        static void Reach(ref RangeBlockBand band, float y) => band.Bounds = band.Bounds.Including(band.Bounds with { Y = y, Height = 0 });
    }

    /// <summary>Down the right side and up the left. Where lines overlap, a step lies at the edge of the one that sticks out.</summary>
    void TraceSteps(ReadOnlySpan<RangeBlockBand> bands)
    {
        var (top, bottom) = (bands[0].Bounds, bands[^1].Bounds);
        AddEdge(top.XMin, top.XMax, top.YMax);
        for (var i = 1; i < bands.Length; i++)
        {
            var (upper, lower) = (bands[i - 1].Bounds, bands[i].Bounds);
            AddEdge(upper.XMax, lower.XMax, upper.XMax > lower.XMax ? upper.YMin : lower.YMax);
        }
        AddEdge(bottom.XMax, bottom.XMin, bottom.YMin);
        for (var i = bands.Length - 1; i > 0; i--)
        {
            var (upper, lower) = (bands[i - 1].Bounds, bands[i].Bounds);
            AddEdge(lower.XMin, upper.XMin, upper.XMin < lower.XMin ? upper.YMin : lower.YMax);
        }

        void AddEdge(float fromX, float toX, float y)
        {
            rawContour.Add(new(fromX, y));
            rawContour.Add(new(toX, y));
        }
    }

    /// <summary>Drops points that are there twice, and those at which nothing turns.</summary>
    static void Simplify(ref PooledBuffer<Vector2> points, float tolerance)
    {
        for (var i = 0; i < points.count && points.count > 2; i++)
        {
            var (before, point, after) = Around(points.Span, i);
            if (!IsSame(before, point) && !IsSame(point, after) && Math.Abs(Cross(point - before, after - point)) > tolerance) continue;
            points.RemoveAt(i);
            i = -1;
        }
    }

    /// <summary>All corners are right angles.</summary>
    void AddCorner((Vector2 Before, Vector2 Point, Vector2 After) corner, float radius)
    {
        var (incoming, outgoing) = (corner.Point - corner.Before, corner.After - corner.Point);
        radius = Math.Min(radius, Math.Min(incoming.Length(), outgoing.Length()) / 2);
        if (radius <= 1e-4f)
        {
            contour.Add(corner.Point);
            return;
        }

        (incoming, outgoing) = (Vector2.Normalize(incoming) * radius, Vector2.Normalize(outgoing) * radius);
        var center = corner.Point - incoming + outgoing;
        var segments = (int)Math.Clamp(MathF.Ceiling(radius * MathF.PI / 2 / ArcStep), 1, MostArcSegments);
        contour.Add(corner.Point - incoming);
        for (var i = 1; i < segments; i++)
        {
            var (sin, cos) = float.SinCosPi(i / 2f / segments);
            contour.Add(center - outgoing * cos + incoming * sin);
        }
        contour.Add(corner.Point + outgoing);
    }

    /// <summary>Cuts off one ear after the other.</summary>
    void Triangulate()
    {
        for (var i = 0; i < contour.count; i++) polygon.Add(i);
        for (int at = 0, misses = 0; polygon.count >= 3; at %= polygon.count)
        {
            var (a, b, c) = Around<int>(polygon.Span, at);
            if (polygon.count == 3 || IsEar(contour[a], contour[b], contour[c]))
            {
                triangles.Add(a);
                triangles.Add(b);
                triangles.Add(c);
                polygon.RemoveAt(at);
                misses = 0;
            }
            else if (++misses <= polygon.count) at++;
            // What is left may be a mere line.
            else if (IsFlat()) return;
            else throw new NotSupportedException("The connected range contour is self-intersecting or numerically degenerate and cannot be triangulated.");
        }
    }

    bool IsEar(Vector2 a, Vector2 b, Vector2 c)
    {
        if (Cross(b - a, c - b) <= Flat) return false;
        foreach (var index in polygon.Span)
        {
            var point = contour[index];
            if (IsSame(point, a) || IsSame(point, b) || IsSame(point, c)) continue;
            if (Cross(b - a, point - b) >= -Flat && Cross(c - b, point - c) >= -Flat && Cross(a - c, point - a) >= -Flat) return false;
        }
        return true;
    }

    bool IsFlat()
    {
        var (origin, area) = (contour[polygon[0]], 0f);
        for (var i = 2; i < polygon.count; i++) area += Math.Abs(Cross(contour[polygon[i - 1]] - origin, contour[polygon[i]] - origin));
        return area < 0.01f;
    }

    /// <summary>A mitre, at most twice the width long.</summary>
    static Vector2 Outside((Vector2 Before, Vector2 Point, Vector2 After) corner, float width)
    {
        var outgoing = Vector2.Normalize(corner.After - corner.Point);
        var sum = Vector2.Normalize(corner.Point - corner.Before) + outgoing;
        var along = sum.LengthSquared() < Flat ? outgoing : Vector2.Normalize(sum);
        return corner.Point + new Vector2(along.Y, -along.X) * (width / Math.Max(Math.Abs(Vector2.Dot(along, outgoing)), 0.5f));
    }

    static float SignedArea(ReadOnlySpan<Vector2> points)
    {
        var twice = 0f;
        for (var i = 2; i < points.Length; i++) twice += Cross(points[i - 1] - points[0], points[i] - points[0]);
        return twice / 2;
    }

    static (T Before, T Point, T After) Around<T>(ReadOnlySpan<T> ring, int at) =>
        (ring[(at + ring.Length - 1) % ring.Length], ring[at], ring[(at + 1) % ring.Length]);

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    static bool IsSame(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) <= SameSquared;
}
