namespace Halvane;

/// <summary>A quadratic curve in double precision.</summary>
readonly record struct UnionCurve(UnionPoint P0, UnionPoint P1, UnionPoint P2)
{
    public UnionPoint At(double t)
    {
        var mt = 1 - t;
        return P0 * (mt * mt) + P1 * (2 * t * mt) + P2 * (t * t);
    }

    public UnionPoint Tangent(double t) => ((P1 - P0) * (1 - t) + (P2 - P1) * t) * 2;

    /// <summary>The control point of the part from a to b.</summary>
    public UnionPoint Blossom(double a, double b) => P0 * ((1 - a) * (1 - b)) + P1 * ((1 - a) * b + a * (1 - b)) + P2 * (a * b);

    public UnionCurve Part(double a, double b) => new(At(a), Blossom(a, b), At(b));

    public UnionBox Bounds => new(
        Math.Min(P0.X, Math.Min(P1.X, P2.X)), Math.Min(P0.Y, Math.Min(P1.Y, P2.Y)),
        Math.Max(P0.X, Math.Max(P1.X, P2.X)), Math.Max(P0.Y, Math.Max(P1.Y, P2.Y)));
}
