/*
 * Does the vector arithmetic for points and directions alike; lengths stay squared, which spares
 * the root.
 */
namespace Halvane;

readonly record struct UnionPoint(double X, double Y)
{
    public double LengthSquared => X * X + Y * Y;

    public static UnionPoint operator +(UnionPoint a, UnionPoint b) => new(a.X + b.X, a.Y + b.Y);
    public static UnionPoint operator -(UnionPoint a, UnionPoint b) => new(a.X - b.X, a.Y - b.Y);
    public static UnionPoint operator *(UnionPoint a, double factor) => new(a.X * factor, a.Y * factor);

    public static double Dot(UnionPoint a, UnionPoint b) => a.X * b.X + a.Y * b.Y;
    /// <summary>
    /// Positive if b points to the left of a, with y upwards: (1, 0) and (0, 1) give 1.
    /// </summary>
    public static double Cross(UnionPoint a, UnionPoint b) => a.X * b.Y - a.Y * b.X;
    public static double DistanceSquared(UnionPoint a, UnionPoint b) => (a - b).LengthSquared;
}
