using System.Numerics;

namespace Halvane;

/// <summary>
/// The signed distance from a point to the outline of each kind of shape, negative inside. A point counts from the centre of the shape's
/// box, y pointing up, and <c>half</c> is half the box's size. All functions are pure.
/// </summary>
public static partial class ShapeField
{
    public const float Sqrt3 = 1.7320508f, TwoPi = 6.2831855f;

    /// <summary>Just short of π, which keeps a star's sectors from overlapping.</summary>
    public const float Pi = 3.1415925f;

    /// <summary>The distance to a shape that has no area.</summary>
    public const float Unreachable = 1_000_000;

    const float Tiny = 0.00001f, HalfPi = MathF.PI / 2;

    /// <summary>From the centre of a regular polygon, a corner is this much further than an edge.</summary>
    const float HexagonReach = 1.1547005f, PentagonReach = 1.236068f, OctagonReach = 1.0823922f;

    /// <param name="kind">What is not a kind is a heart.</param>
    /// <param name="p">The point.</param>
    /// <param name="half">Half the size of the box.</param>
    /// <param name="prm">What they are is said of each <see cref="ShapeKind"/>.</param>
    /// <param name="aux">The radius of corners; for a rounded rectangle, how smooth they are.</param>
    /// <param name="style">Corners are 0 round, 1 bevelled or 2 notched; the ends of lines 0 round, 1 flat or 2 extended.</param>
    public static float Evaluate(ShapeKind kind, Vector2 p, Vector2 half, Vector4 prm, float aux, float style) =>
        IsStored(kind) ? EvaluateStored(kind, p, half, prm, aux, style) : EvaluatePlain(kind, p, half, prm, aux, style);

    static float EvaluatePlain(ShapeKind kind, Vector2 p, Vector2 half, Vector4 prm, float aux, float style)
    {
        // Corners become round by shrinking the shape and growing it again.
        var rounding = Rounding(aux, style);
        var core = Max(half - new Vector2(rounding), 0);
        var (radius, coreRadius) = (Least(half), Least(core));
        var size = Fit(core, new(prm.X, prm.Y));
        var centred = p with { Y = p.Y + prm.Z * size };

        switch (kind)
        {
            case ShapeKind.RoundedRect: return RoundedRect(p, half, prm, aux, style);
            case ShapeKind.Circle: return p.Length() - radius;
            case ShapeKind.Ellipse: return Ellipse(p, half);
            case ShapeKind.Capsule: return Capsule(p, half);
            case ShapeKind.Triangle: return Ngon(EquilateralTriangle(centred, size), centred, size * HexagonReach, 3, HalfPi);
            case ShapeKind.Pentagon: return Ngon(Pentagon(centred with { Y = -centred.Y }, size), centred, size * PentagonReach, 5, HalfPi);
            case ShapeKind.Hexagon: return Ngon(Hexagon(p, size), p, size * HexagonReach, 6, 0);
            case ShapeKind.Octagon: return Ngon(Octagon(p, coreRadius), p, radius * OctagonReach, 8, MathF.PI / 8);
            case ShapeKind.Star:
                size = Fit(core, new(prm.Z, prm.W));
                return Star(p with { Y = p.Y + (1 - prm.W) * size }, size, prm.X, prm.Y) - aux;
            case ShapeKind.Pie or ShapeKind.Arc when prm.X <= 0: return Unreachable;
            case ShapeKind.Pie: return Pie(p, Heading(prm.X), coreRadius) - aux;
            case ShapeKind.Arc:
                var (middle, reach) = Band(radius, prm.Y);
                return style <= 0.5f
                    ? Arc(p, Heading(prm.X), middle, reach)
                    : ArcFlat(p, Heading(CappedAperture(prm.X, middle, reach, style)), middle, reach);
            case ShapeKind.Ring:
                (middle, reach) = Band(radius, prm.X);
                return Ring(p, middle, reach);
            case ShapeKind.CutDisk: return CutDisk(p, coreRadius, Clamp(radius * (2 * prm.X - 1) - aux, -coreRadius, coreRadius)) - aux;
            case ShapeKind.Parallelogram: return Parallelogram(p, half, prm.X, aux, style);
            case ShapeKind.Trapezoid: return Trapezoid(p, half, prm.X, aux, style);
            case ShapeKind.Rhombus: return Rhombus(p, half, aux, style);
            case ShapeKind.Cross: return Cross(p, new(radius, prm.X * radius), aux, style);
            default: return Heart(ToUnitHeart(p, half, prm, out size)) * size;
        }

        float Ngon(float sharp, Vector2 q, float cornerRadius, int corners, float phase) =>
            style > 0.5f ? NgonCarved(sharp, q, cornerRadius, corners, phase, aux, style) : sharp - rounding;
    }

    public static Vector2 Max(Vector2 v, float m) => Vector2.Max(v, new(m));
    public static Vector2 Abs(Vector2 v) => Vector2.Abs(v);
    public static float Sign(float v) => v > 0 ? 1 : v < 0 ? -1 : 0;

    /// <summary>How many times the box goes into b.</summary>
    public static float Fit(Vector2 b, Vector2 box) => Least(b / box);

    public static float Mod(float a, float b) => a - MathF.Floor(a / b) * b;

    static float Rounding(float aux, float style) => style > 0.5f ? 0 : aux;

    /// <summary>The centre line and half the thickness of a band inside a circle.</summary>
    static (float Middle, float Reach) Band(float radius, float thickness) => (radius * (1 - thickness / 2), thickness * radius / 2);

    static float CappedAperture(float aperture, float middle, float reach, float cap) =>
        Math.Min(cap > 1.5f ? aperture + reach / Math.Max(middle, Tiny) : aperture, MathF.PI);

    static Vector2 ToUnitHeart(Vector2 p, Vector2 half, Vector4 prm, out float size)
    {
        size = Fit(half, new(prm.X, prm.Y));
        return new Vector2(p.X, p.Y + prm.Z * size) / Math.Max(size, Tiny);
    }

    /// <summary>The direction at an angle clockwise from straight up.</summary>
    static Vector2 Heading(float angle) => new(MathF.Sin(angle), MathF.Cos(angle));

    static Vector2 Right(Vector2 p) => p with { X = Math.Abs(p.X) };
    static float Least(Vector2 v) => Math.Min(v.X, v.Y);
    static float Wedge(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    static Vector2 Direction(Vector2 v) => v.Length() is > Tiny and var length ? v / length : default;

    /// <summary>Takes bounds in the wrong order, as a box of negative size makes them.</summary>
    static float Clamp(float value, float min, float max) => Math.Min(Math.Max(value, min), max);
}
