using System.Numerics;

namespace Halvane;

// Shapes that fill their box b and have corners of the radius r in a style. A core is the shape with sharp corners.
partial class ShapeField
{
    /// <summary>
    /// The distance to what a bevel or a notch leaves of the plane; the greater of it and a shape's distance is the shape without its
    /// corner c. The edges leave the corner in the directions e1 and e2. A bevel joins the points where a round corner would begin.
    /// </summary>
    public static float CornerCarve(Vector2 p, Vector2 c, Vector2 e1, Vector2 e2, float r, float style)
    {
        if (style > 1.5f) return r - Vector2.Distance(p, c);
        var outward = -(e1 + e2) / Math.Max((e1 + e2).Length(), Tiny);
        var cos = Vector2.Dot(e1, outward);
        return Vector2.Dot(p - c, outward) + r * cos * cos / MathF.Sqrt(Math.Max(1 - cos * cos, 0.000001f));
    }

    /// <summary>The radii go clockwise from the top left.</summary>
    public static float RoundedRect(Vector2 p, Vector2 b, Vector4 radii, float smoothing, float style)
    {
        var byQuadrant = new Vector4(radii.Y, radii.Z, radii.X, radii.W);
        if (style < 0.5f) return RoundedBox(p, b, byQuadrant, smoothing);
        return Math.Max(
            RoundedBox(p, b, default, 0), CornerCarve(Abs(p), b, -Vector2.UnitX, -Vector2.UnitY, RadiusAt(p, byQuadrant), style));
    }

    /// <summary>
    /// The radii are top right, bottom right, top left, bottom left. Smoothing turns circles (0) into curves of the fourth power (1).
    /// </summary>
    public static float RoundedBox(Vector2 p, Vector2 b, Vector4 r, float smoothing)
    {
        var radius = RadiusAt(p, r);
        var q = Abs(p) - b + new Vector2(radius);
        var (outside, power) = (Max(q, 0), 2 + 2 * Clamp(smoothing, 0, 1));
        return Math.Min(Math.Max(q.X, q.Y), 0) + MathF.Pow(MathF.Pow(outside.X, power) + MathF.Pow(outside.Y, power), 1 / power) - radius;
    }

    static float RadiusAt(Vector2 p, Vector4 r) => p.X > 0 ? p.Y > 0 ? r.X : r.Y : p.Y > 0 ? r.Z : r.W;

    /// <summary>Its top edge is 2·wi long, at the height he, and shifted by sk.</summary>
    public static float ParallelogramCore(Vector2 p, float wi, float he, float sk)
    {
        if (p.Y < 0) p = -p;
        var slant = new Vector2(sk, he);
        var toTop = p - slant;
        toTop.X -= Clamp(toTop.X, -wi, wi);
        var side = Wedge(p, slant);
        var toSide = (side < 0 ? -p : p) - new Vector2(wi, 0);
        toSide -= slant * Clamp(Vector2.Dot(toSide, slant) / Math.Max(slant.LengthSquared(), 1e-8f), -1, 1);
        var distance = Math.Min(toTop.Length(), toSide.Length());
        return Math.Min(-toTop.Y, wi * he - Math.Abs(side)) > 0 ? -distance : distance;
    }

    /// <summary>
    /// The skew t shifts the top edge. Bevels and notches are at the right end of the top edge and at the left end of the bottom one.
    /// </summary>
    public static float Parallelogram(Vector2 p, Vector2 b, float t, float r, float style)
    {
        var (width, shift) = Skewed(b, t);
        if (style < 0.5f)
        {
            var (slope, height) = (shift / Math.Max(b.Y, Tiny), Math.Max(b.Y - r, 0));
            return ParallelogramCore(p, Math.Max(width - MathF.Sqrt(slope * slope + 1) * r, 0), height, height * slope) - r;
        }
        var corner = CornerCarve(p.Y < 0 ? -p : p, new(shift + width, b.Y), -Vector2.UnitX, Direction(new(-shift, -Tiny - b.Y)), r, style);
        return Math.Max(ParallelogramCore(p, width, b.Y, shift), corner);
    }

    static (float Width, float Shift) Skewed(Vector2 b, float skew)
    {
        var shift = Clamp(b.Y * skew, -b.X, b.X);
        return (Math.Max(b.X - Math.Abs(shift), 0), shift);
    }

    /// <summary>Half its bottom edge is r1, half its top edge r2, half its height he.</summary>
    public static float TrapezoidCore(Vector2 p, float r1, float r2, float he)
    {
        p = Right(p);
        var (top, side) = (new Vector2(r2, he), new Vector2(r2 - r1, 2 * he));
        var toBase = new Vector2(p.X - Math.Min(p.X, p.Y < 0 ? r1 : r2), Math.Abs(p.Y) - he);
        var toSide = p - top + side * Clamp(Vector2.Dot(top - p, side) / Math.Max(side.LengthSquared(), 1e-8f), 0, 1);
        var distance = Math.Min(toBase.Length(), toSide.Length());
        return toSide.X < 0 && toBase.Y < 0 ? -distance : distance;
    }

    /// <summary>A positive taper t narrows the top, a negative one the bottom.</summary>
    public static float Trapezoid(Vector2 p, Vector2 b, float t, float r, float style)
    {
        var (bottom, top) = Tapered(b, t);
        if (style <= 0.5f) return RoundTrapezoid(p, bottom, top, b.Y, r);

        // An edge without length makes one corner of two.
        var down = Direction(new(bottom - top, -Tiny - 2 * b.Y));
        var upper = CornerCarve(Right(p), new(top, b.Y), top > 0.0001f ? -Vector2.UnitX : down with { X = -down.X }, down, r, style);
        var lower = CornerCarve(Right(p), new(bottom, -b.Y), bottom > 0.0001f ? -Vector2.UnitX : down with { Y = -down.Y }, -down, r, style);
        return Math.Max(TrapezoidCore(p, bottom, top, b.Y), Math.Max(upper, lower));
    }

    static float RoundTrapezoid(Vector2 p, float bottom, float top, float halfHeight, float r)
    {
        var slope = (top - bottom) / Math.Max(2 * halfHeight, Tiny);
        var inset = MathF.Sqrt(slope * slope + 1) * r;
        var (innerBottom, innerTop) = (bottom + slope * r - inset, bottom + (2 * halfHeight - r) * slope - inset);
        // Where the sides, moved inward, meet before they reach an edge.
        var apex = (inset - bottom) / (slope + (slope < 0 ? -0.000001f : 0.000001f)) - halfHeight;
        var (low, high) = (innerBottom < 0 ? apex : r - halfHeight, innerTop < 0 ? apex : halfHeight - r);
        return TrapezoidCore(p with { Y = p.Y - (low + high) / 2 }, Math.Max(innerBottom, 0), Math.Max(innerTop, 0), Math.Max(high - low, 0) / 2) - r;
    }

    static (float Bottom, float Top) Tapered(Vector2 b, float taper)
    {
        var narrow = b.X - Math.Min(2 * b.Y * Math.Abs(taper), b.X);
        return taper < 0 ? (narrow, b.X) : (b.X, narrow);
    }

    public static float RhombusCore(Vector2 p, Vector2 b)
    {
        p = Abs(p);
        var distance = Segment(p, b with { X = 0 }, b with { Y = 0 });
        return p.X * b.Y + p.Y * b.X < b.X * b.Y ? -distance : distance;
    }

    public static float Rhombus(Vector2 p, Vector2 b, float r, float style)
    {
        if (style <= 0.5f) return RhombusCore(p, Max(b - new Vector2(b.Length() * r) / Max(new(b.Y, b.X), Tiny), 0)) - r;
        var edge = Direction(new(-Tiny - b.X, b.Y + Tiny));
        var side = CornerCarve(Abs(p), b with { Y = 0 }, edge, edge with { Y = -edge.Y }, r, style);
        var tip = CornerCarve(Abs(p), b with { X = 0 }, -edge, edge with { Y = -edge.Y }, r, style);
        return Math.Max(RhombusCore(p, b), Math.Max(side, tip));
    }

    /// <summary>Its arms reach b.X and are 2·b.Y thick. It is r further away than that.</summary>
    public static float CrossCore(Vector2 p, Vector2 b, float r)
    {
        var q = ToRightArm(p);
        var beyond = Math.Max(q.X - b.X, q.Y - b.Y);
        return Sign(beyond) * Max(beyond > 0 ? q - b : new(b.Y - q.X, -beyond), 0).Length() + r;
    }

    /// <summary>The corners between the arms stay sharp.</summary>
    public static float Cross(Vector2 p, Vector2 b, float r, float style)
    {
        r = Math.Min(r, b.Y);
        if (style < 0.5f) return CrossCore(p, Max(b - new Vector2(r), 0), -r);
        return Math.Max(CrossCore(p, b, 0), CornerCarve(ToRightArm(p), b, -Vector2.UnitY, -Vector2.UnitX, r, style));
    }

    static Vector2 ToRightArm(Vector2 p) => new(Math.Max(Math.Abs(p.X), Math.Abs(p.Y)), Least(Abs(p)));
}
