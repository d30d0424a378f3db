using System.Numerics;

namespace Halvane;

/// <summary>Colours along a way across the plane.</summary>
/// <param name="place">How far along the way a point is, from 0 to 1; not a number where the gradient doesn't reach.</param>
/// <param name="extend">What comes before and after: the same colour 0, all again 1, all backwards 2.</param>
sealed class PainterGradient(Func<Vector2, float> place, int extend)
{
    readonly List<(float Offset, Vector4 Color)> stops = [];

    /// <summary>From the gradient's plane to that of the shape.</summary>
    public Matrix3x2 Transform { get; set; } = Matrix3x2.Identity;

    public static PainterGradient Linear(Vector2 start, Vector2 end, int extend)
    {
        var way = end - start;
        return new(point => way == Vector2.Zero ? 1 : Vector2.Dot(point - start, way) / way.LengthSquared(), extend);
    }

    /// <summary>From the edge of one circle to that of another, over all the circles between and beyond.</summary>
    public static PainterGradient Circles(Vector2 start, float startRadius, Vector2 end, float endRadius, int extend)
    {
        var (way, growth) = (end - start, endRadius - startRadius);
        var a = way.LengthSquared() - growth * growth;
        return new(Place, extend);

        // A point is where a circle's edge runs through it: that of the last such circle which has a radius.
        float Place(Vector2 point)
        {
            var away = point - start;
            var b = Vector2.Dot(away, way) + startRadius * growth;
            var c = away.LengthSquared() - startRadius * startRadius;
            if (MathF.Abs(a) < 1e-6f * MathF.Max(1, growth * growth)) return Existing(c / (2 * b), float.NaN);
            var root = MathF.Sqrt(b * b - a * c);
            var (one, other) = ((b + root) / a, (b - root) / a);
            return Existing(MathF.Max(one, other), MathF.Min(one, other));
        }

        float Existing(float last, float first) =>
            startRadius + last * growth >= 0 ? last : startRadius + first * growth >= 0 ? first : float.NaN;
    }

    /// <summary>Around a centre, from one angle to another.</summary>
    public static PainterGradient Sweep(Vector2 center, float start, float end, int extend)
    {
        return new(point =>
        {
            var angle = MathF.Atan2(point.Y - center.Y, point.X - center.X);
            return ((angle < 0 ? angle + MathF.Tau : angle) - start) / (end - start);
        }, extend);
    }

    /// <param name="offset">From 0 to 1.</param>
    /// <param name="color">Not premultiplied.</param>
    public void AddStop(float offset, Vector4 color)
    {
        offset = Math.Clamp(offset, 0, 1);
        var after = stops.FindIndex(stop => stop.Offset > offset);
        stops.Insert(after < 0 ? stops.Count : after, (offset, color));
    }

    /// <summary>Premultiplied.</summary>
    public Vector4 ColorAt(Vector2 point)
    {
        var t = place(point);
        if (stops.Count == 0 || float.IsNaN(t)) return Vector4.Zero;
        t = extend switch
        {
            1 => t - MathF.Floor(t),
            2 => MathF.Abs(t - 2 * MathF.Round(t / 2, MidpointRounding.AwayFromZero)),
            _ => Math.Clamp(t, 0, 1),
        };
        var next = 0;
        while (next < stops.Count && stops[next].Offset <= t) next++;
        if (next == 0) return PainterOperators.Premultiply(stops[0].Color);
        var (offset, color) = stops[next - 1];
        if (next < stops.Count) color = Vector4.Lerp(color, stops[next].Color, (t - offset) / (stops[next].Offset - offset));
        return PainterOperators.Premultiply(color);
    }
}
