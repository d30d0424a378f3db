using System.Numerics;

namespace Halvane;

// Segment i leads from knot i to the next. Nothing here changes the path or allocates.
partial class BezierPath
{
    /// <summary>How often a segment is halved at most.</summary>
    const int MaxDepth = 16;

    public void GetSegment(int segment, out Vector2 p0, out Vector2 p1, out Vector2 p2, out Vector2 p3)
    {
        var (from, to) = (knots[segment], knots[(segment + 1) % Count]);
        (p0, p1, p2, p3) = (from.position, from.outHandle, to.inHandle, to.position);
    }

    /// <summary>Beyond 0 and 1 the curve goes on.</summary>
    public Vector2 Evaluate(int segment, float t)
    {
        GetSegment(segment, out var p0, out var p1, out var p2, out var p3);
        return EvaluateCubic(p0, p1, p2, p3, t);
    }

    public static Vector2 EvaluateCubic(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
    {
        var w = 1 - t;
        return w * w * w * p0 + 3 * w * w * t * p1 + 3 * w * t * t * p2 + t * t * t * p3;
    }

    /// <summary>
    /// Fills the list with a polyline that keeps within the tolerance of the path. That of a closed path ends where it began.
    /// </summary>
    public void Flatten(List<Vector2> output, float tolerance)
    {
        output.Clear();
        if (Count > 0) output.Add(knots[0].position);
        for (var segment = 0; segment < SegmentCount; segment++)
        {
            GetSegment(segment, out var p0, out var p1, out var p2, out var p3);
            FlattenCubic(p0, p1, p2, p3, tolerance, output, depth: 0);
        }
    }

    /// <summary>Appends a curve's polyline without its first point.</summary>
    public static void FlattenCubic(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float tolerance, List<Vector2> output, int depth)
    {
        if (depth >= MaxDepth || IsFlat(p0, p1, p2, p3, tolerance))
        {
            output.Add(p3);
            return;
        }
        var (p01, p12, p23) = ((p0 + p1) / 2, (p1 + p2) / 2, (p2 + p3) / 2);
        var (p012, p123) = ((p01 + p12) / 2, (p12 + p23) / 2);
        var middle = (p012 + p123) / 2;
        FlattenCubic(p0, p01, p012, middle, tolerance, output, depth + 1);
        FlattenCubic(middle, p123, p23, p3, tolerance, output, depth + 1);
    }

    public static bool IsFlat(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float tolerance) =>
        DistanceToLine(p1, p0, p3) <= tolerance && DistanceToLine(p2, p0, p3) <= tolerance;

    /// <summary>To the endless line through a and b, or to a when they are one point.</summary>
    public static float DistanceToLine(Vector2 p, Vector2 a, Vector2 b)
    {
        var (line, offset) = (b - a, p - a);
        return line.Length() < 1e-6f ? offset.Length() : Math.Abs(offset.X * line.Y - offset.Y * line.X) / line.Length();
    }

    /// <summary>
    /// The distance to the nearest of evenly spaced samples, and which it is. Without any, the largest float and the segment -1.
    /// </summary>
    public float ClosestPoint(Vector2 point, out int segment, out float t, int samplesPerSegment)
    {
        (segment, t) = (-1, 0);
        var nearest = float.MaxValue;
        for (var s = 0; s < SegmentCount && samplesPerSegment > 0; s++)
            for (var i = 0; i <= samplesPerSegment; i++)
            {
                var share = (float)i / samplesPerSegment;
                var distance = Vector2.DistanceSquared(Evaluate(s, share), point);
                if (distance < nearest) (nearest, segment, t) = (distance, s, share);
            }
        return segment < 0 ? nearest : MathF.Sqrt(nearest);
    }
}
