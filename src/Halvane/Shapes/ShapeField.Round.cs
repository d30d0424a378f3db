using System.Numerics;

namespace Halvane;

// Shapes with curved outlines. An aperture is given as the sine and the cosine of its half; it opens upward.
partial class ShapeField
{
    /// <summary>The radius of a unit heart's lobes.</summary>
    const float Lobe = 0.35355338f;

    public static float Capsule(Vector2 p, Vector2 b) => Max(Abs(p) - b + new Vector2(Least(b)), 0).Length() - Least(b);

    public static float Ring(Vector2 p, float r, float w) => Math.Abs(p.Length() - r) - w;

    public static float Ellipse(Vector2 p, Vector2 ab)
    {
        if (Math.Abs(ab.X - ab.Y) < 0.0001f) return p.Length() - Least(ab);
        p = Abs(p);
        if (Least(ab) <= 0) return Max(p - Max(ab, 0), 0).Length();
        if (p.X > p.Y) (p, ab) = (new(p.Y, p.X), new(ab.Y, ab.X));
        var cos = (float)Math.Clamp(NearestCosine(p, ab), 0, 1);
        var distance = Vector2.Distance(p, ab * new Vector2(cos, MathF.Sqrt(1 - cos * cos)));
        return (p / ab).LengthSquared() < 1 ? -distance : distance;
    }

    /// <summary>
    /// The cosine of the angle at which an ellipse is nearest to p: the root of a quartic, whose terms cancel too much for single precision.
    /// </summary>
    static double NearestCosine(Vector2 p, Vector2 ab)
    {
        var l = (double)ab.Y * ab.Y - (double)ab.X * ab.X;
        var (m, n) = ((double)ab.X * p.X / l, (double)ab.Y * p.Y / l);
        var (m2, n2) = (m * m, n * n);
        var c = (m2 + n2 - 1) / 3;
        var c3 = c * c * c;
        var (q, d, g) = (c3 + 2 * m2 * n2, c3 + m2 * n2, m + m * n2);
        if (d < 0)
        {
            var (sin, cos) = Math.SinCos(Math.Acos(Math.Clamp(q / c3, -1, 1)) / 3);
            var (first, second) = (Math.Sqrt(m2 - c * (cos + Math.Sqrt(3) * sin + 2)), Math.Sqrt(m2 - c * (cos - Math.Sqrt(3) * sin + 2)));
            return (second + Math.Sign(l) * first + (g == 0 ? 0 : Math.Abs(g) / (first * second)) - m) / 2;
        }
        // On the axis, beyond the centre of curvature, its end is the nearest point.
        if (m == 0) return 0;
        var root = 2 * m * n * Math.Sqrt(d);
        var (s, u) = (Math.Cbrt(q + root), Math.Cbrt(q - root));
        var (x, y) = (2 * m2 - s - u - 4 * c, Math.Sqrt(3) * (s - u));
        var length = Math.Sqrt(x * x + y * y);
        // The same as y / sqrt(length - x), which is 0 / 0 where x is all of the length.
        var part = x > 0 ? Math.CopySign(Math.Sqrt(length + x), y) : y / Math.Sqrt(length - x);
        return (part + 2 * g / length - m) / 2;
    }

    public static float Pie(Vector2 p, Vector2 c, float r)
    {
        p = Right(p);
        var side = Vector2.Distance(p, c * Clamp(Vector2.Dot(p, c), 0, r));
        return Math.Max(p.Length() - r, side * Sign(Wedge(p, c)));
    }

    /// <summary>With round ends: ra is the radius of its centre line, rb half its thickness.</summary>
    public static float Arc(Vector2 p, Vector2 sc, float ra, float rb) =>
        Wedge(Right(p), sc) > 0 ? Vector2.Distance(Right(p), sc * ra) - rb : Ring(p, ra, rb);

    public static float ArcFlat(Vector2 p, Vector2 sc, float ra, float rb)
    {
        p = Right(p);
        var side = Vector2.Distance(p, sc * Math.Max(Vector2.Dot(p, sc), 0));
        return Math.Max(Ring(p, ra, rb), side * Sign(Wedge(p, sc)));
    }

    /// <summary>What is above the line at the height h.</summary>
    public static float CutDisk(Vector2 p, float r, float h)
    {
        var (x, chord) = (Math.Abs(p.X), HalfChord(r, h));
        if (Math.Max((h - r) * x * x + chord * chord * (h + r - 2 * p.Y), h * x - chord * p.Y) < 0) return p.Length() - r;
        return x < chord ? h - p.Y : new Vector2(x - chord, p.Y - h).Length();
    }

    static float HalfChord(float r, float h) => MathF.Sqrt(Math.Max(r * r - h * h, 0));

    /// <summary>With its tip at the origin and its notch at (0, 1).</summary>
    public static float Heart(Vector2 p)
    {
        p = Right(p);
        if (p.X + p.Y > 1) return Vector2.Distance(p, new(0.25f, 0.75f)) - Lobe;
        var onEdge = new Vector2(Math.Max(p.X + p.Y, 0) / 2);
        return Math.Min(Vector2.Distance(p, Vector2.UnitY), Vector2.Distance(p, onEdge)) * Sign(p.X - p.Y);
    }
}
