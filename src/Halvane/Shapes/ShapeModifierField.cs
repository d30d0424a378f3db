using System.Numerics;

namespace Halvane;

/// <summary>
/// Deforms shapes backward: it leads from a point of the result to the point where the plain shape's <see cref="ShapeField"/> is to be
/// asked.
/// </summary>
public static partial class ShapeModifierField
{
    const float Tiny = 0.0001f;

    /// <param name="kind">One that moves no point returns it.</param>
    /// <param name="q">The point of the result.</param>
    /// <param name="parameters">As the kind says.</param>
    /// <param name="box">The shape's centre and half size.</param>
    /// <param name="anchor">Where the first of repeated copies is.</param>
    public static Vector2 ModifyPoint(ShapeModifierKind kind, Vector2 q, in ShapeModifierParams parameters, Vector4 box, Vector2 anchor)
    {
        var (a, b) = parameters;
        var (centre, half) = (box.AsVector2(), ShapeField.Max(Second(box), Tiny));
        var d = q - centre;
        var n = d / half;
        return kind switch
        {
            ShapeModifierKind.Noise => q + a.X * (2 * Noise(q * a.Y + Second(a), b.X) - Vector2.One),
            ShapeModifierKind.Warp => centre + half * Warp(n, a, isVertical: b.X > 0.5f, half),
            ShapeModifierKind.Twist => centre + Twist(d, a.X, half.Length()),
            ShapeModifierKind.PuckerBloat => centre + d * MathF.Pow(Math.Max(n.Length(), 0.00001f), a.X - 1),
            ShapeModifierKind.FreeDistort => centre + half * Undistort(n, a, b),
            ShapeModifierKind.Skew => centre + (d - Swap(d) * a.AsVector2()) / AwayFromZero(1 - a.X * a.Y, 0.001f),
            ShapeModifierKind.Repeat => Repeat(q, a, b, anchor),
            _ => q,
        };
    }

    /// <summary>How far a zig-zag stands out at a place <see cref="ShapeField.Along"/> the outline.</summary>
    public static float Ridge(in ShapeModifierParams parameters, float along, float total)
    {
        if (along < 0 || total <= 0) return 0;
        var a = parameters.a;
        var ridges = along / Math.Max(total, Tiny) * a.Y + a.W;
        return a.X * (a.Z > 0.5f ? MathF.Cos(MathF.Tau * ridges) : 1 - 4 * Math.Abs(Frac(ridges + 0.5f) - 0.5f));
    }

    /// <summary>From the nearest copy to the first.</summary>
    public static Vector2 Repeat(Vector2 q, Vector4 a, Vector4 b, Vector2 anchor)
    {
        var (step, offset) = (b.AsVector2(), q - anchor);
        if (a.X < 0.5f) return q - step * Copy(Vector2.Dot(offset, step) / Math.Max(step.LengthSquared(), 0.000001f), a.Y);
        if (a.X < 1.5f) return q - new Vector2(Cells(offset.X, step.X, a.Y), Cells(offset.Y, step.Y, a.Z));
        var sector = MathF.Tau / Math.Max(a.Y, 1);
        return Turn(q, -sector * MathF.Round((Angle(q) - Angle(anchor)) / sector));

        static float Copy(float steps, float count) => Math.Clamp(MathF.Round(steps), 0, Math.Max(count - 1, 0));
        static float Cells(float offset, float step, float count) => Math.Abs(step) > Tiny ? step * Copy(offset / step, count) : 0;
        static float Angle(Vector2 v) => MathF.Atan2(v.Y, v.X + 0.000001f);
    }

    /// <summary>Where q is in a quadrilateral: u runs from a to b, v from a to d. Far outside when no place leads to q.</summary>
    public static Vector2 InverseBilinear(Vector2 q, Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var (e, f, g, h) = (b - a, d - a, a - b + c - d, q - a);
        var (k2, k1, k0) = (Cross(g, f), Cross(e, f) + Cross(h, g), Cross(h, e));
        if (Math.Abs(k2) < 0.00001f) return At(-k0 / AwayFromZero(k1, 0.000001f));
        var discriminant = k1 * k1 - 4 * k0 * k2;
        if (discriminant < 0) return new(1000);
        var (first, second) = (At((-k1 - MathF.Sqrt(discriminant)) / (2 * k2)), At((MathF.Sqrt(discriminant) - k1) / (2 * k2)));
        return Outside(second) < Outside(first) || float.IsNaN(first.X) ? second : first;

        Vector2 At(float v) => new(SolveU(h, e, f, g, v), v);
        static float Cross(Vector2 x, Vector2 y) => x.X * y.Y - x.Y * y.X;
    }

    /// <summary>On the axis where the line at v is longer.</summary>
    public static float SolveU(Vector2 h, Vector2 e, Vector2 f, Vector2 g, float v)
    {
        var (line, rest) = (e + g * v, h - f * v);
        return Math.Abs(line.X) > Math.Abs(line.Y) ? rest.X / line.X : rest.Y / line.Y;
    }

    /// <summary>The squared distance from the unit square.</summary>
    public static float Outside(Vector2 uv) => Vector2.DistanceSquared(uv, Vector2.Clamp(uv, Vector2.Zero, Vector2.One));

    /// <summary>Two values between 0 and 1 that change smoothly with the point, or in straight lines when jagged is 1.</summary>
    public static Vector2 Noise(Vector2 p, float jagged)
    {
        var within = new Vector2(Frac(p.X), Frac(p.Y));
        var cell = new Vector2(MathF.Floor(p.X), MathF.Floor(p.Y));
        var share = Vector2.Lerp(within * within * (new Vector2(3) - 2 * within), within, jagged);
        return Vector2.Lerp(Across(cell), Across(cell + Vector2.UnitY), share.Y);

        Vector2 Across(Vector2 left) => Vector2.Lerp(Hash(left), Hash(left + Vector2.UnitX), share.X);
    }

    public static Vector2 Hash(Vector2 p)
    {
        var (x, y, z) = (Frac(0.0973f * p.X), Frac(0.1031f * p.X), Frac(0.103f * p.Y));
        var mixed = y * (z + 33.33f) + z * (x + 33.33f) + x * (y + 33.33f);
        (x, y, z) = (x + mixed, y + mixed, z + mixed);
        return new(Frac(x * (y + z)), Frac(z * (x + y)));
    }

    public static float Frac(float x) => x - MathF.Floor(x);
    public static Vector2 Swap(Vector2 v) => new(v.Y, v.X);
    public static Vector2 Turn(Vector2 v, float cos, float sin) => new(v.X * cos - v.Y * sin, v.Y * cos + v.X * sin);

    static Vector2 Turn(Vector2 v, float angle) => Turn(v, MathF.Cos(angle), MathF.Sin(angle));

    /// <summary>By the whole angle at the centre, and not at all from the radius on.</summary>
    static Vector2 Twist(Vector2 v, float angle, float radius)
    {
        var nearness = 1 - Math.Min(v.Length() / radius, 1);
        return Turn(v, -angle * nearness * nearness);
    }

    static Vector2 Undistort(Vector2 n, Vector4 a, Vector4 b)
    {
        var uv = InverseBilinear(n, new(a.X - 1, a.Y - 1), new(a.Z + 1, a.W - 1), new(b.X + 1, b.Y + 1), new(b.Z - 1, b.W + 1));
        return 2 * uv - Vector2.One;
    }

    static Vector2 Second(Vector4 pair) => new(pair.Z, pair.W);
    static float AwayFromZero(float divisor, float least) => Math.Abs(divisor) < least ? least : divisor;
}
