using System.Numerics;

namespace Halvane;

// Shapes that are the same in each sector. The point is mirrored into one of them.
partial class ShapeField
{
    /// <summary>With sides of 2r, its centroid at the origin and its apex up.</summary>
    public static float EquilateralTriangle(Vector2 p, float r)
    {
        p = new(Math.Abs(p.X) - r, p.Y + r / Sqrt3);
        if (p.X + Sqrt3 * p.Y > 0) p = new Vector2(p.X - Sqrt3 * p.Y, -Sqrt3 * p.X - p.Y) / 2;
        p.X -= Clamp(p.X, -2 * r, 0);
        return -p.Length() * Sign(p.Y);
    }

    // Each has an edge on top, r from the centre.
    public static float Pentagon(Vector2 p, float r) =>
        ToTopEdge(Mirror(Mirror(Right(p), new(-0.809017f, 0.58778524f)), new(0.809017f, 0.58778524f)), r, 0.72654253f);

    public static float Hexagon(Vector2 p, float r) => ToTopEdge(Mirror(Abs(p), new(-0.8660254f, 0.5f)), r, 0.57735026f);

    public static float Octagon(Vector2 p, float r) =>
        ToTopEdge(Mirror(Mirror(Abs(p), new(-0.9238795f, 0.38268343f)), new(0.9238795f, 0.38268343f)), r, 0.41421357f);

    /// <summary>With n points at the radius r. An m of 2 makes a regular polygon; the points grow sharper as it nears n.</summary>
    public static float Star(Vector2 p, float r, float n, float m)
    {
        var sector = Pi / n;
        var (tip, edge) = (FromAngle(sector), FromAngle(Pi / m));
        var folded = FromAngle(Mod(MathF.Atan2(p.X, p.Y), 2 * sector) - sector);
        var q = p.Length() * folded with { Y = Math.Abs(folded.Y) } - r * tip;
        q += edge * Clamp(-Vector2.Dot(q, edge), 0, r * tip.Y / edge.Y);
        return q.X < 0 ? -q.Length() : q.Length();
    }

    /// <summary>Turns a point into the sector of n around the corner at the angle phase, and that corner onto the x axis.</summary>
    public static Vector2 FoldCorner(Vector2 q, float n, float phase)
    {
        var sector = TwoPi / n;
        return q.Length() * FromAngle(Mod(MathF.Atan2(q.Y, q.X) - phase + sector / 2, sector) - sector / 2);
    }

    /// <summary>Takes the corners off a regular polygon that is d away. They are radius from its centre.</summary>
    public static float NgonCarved(float d, Vector2 q, float radius, float n, float phase, float r, float style)
    {
        var corner = new Vector2(radius, 0);
        var edge = Direction(radius * FromAngle(TwoPi / n) - corner + new Vector2(-Tiny, Tiny));
        return Math.Max(d, CornerCarve(FoldCorner(q, n, phase), corner, edge, edge with { Y = -edge.Y }, r, style));
    }

    static Vector2 FromAngle(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    /// <summary>Onto the side that the normal points to.</summary>
    static Vector2 Mirror(Vector2 p, Vector2 normal) => p - 2 * Math.Min(Vector2.Dot(normal, p), 0) * normal;

    static float ToTopEdge(Vector2 p, float r, float halfEdge)
    {
        p -= new Vector2(Clamp(p.X, -r * halfEdge, r * halfEdge), r);
        return p.Length() * Sign(p.Y);
    }
}
