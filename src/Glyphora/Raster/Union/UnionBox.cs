/*
 * Bounds a shape along both axes, so that simple comparisons can rule out pairs too far apart.
 */
namespace Halvane;

readonly record struct UnionBox(double MinX, double MinY, double MaxX, double MaxY)
{
    public double Extent => Math.Max(MaxX - MinX, MaxY - MinY);

    /// <summary>
    /// Boxes that only touch still meet, even with no margin.
    /// </summary>
    public bool Meets(in UnionBox other, double margin) =>
        MinX <= other.MaxX + margin && other.MinX <= MaxX + margin && MinY <= other.MaxY + margin && other.MinY <= MaxY + margin;

    /// <summary>
    /// The other may stick out by the margin.
    /// </summary>
    public bool Contains(in UnionBox other, double margin) =>
        MinX <= other.MinX + margin && MinY <= other.MinY + margin && MaxX >= other.MaxX - margin && MaxY >= other.MaxY - margin;

    public UnionBox With(in UnionBox other) =>
        new(Math.Min(MinX, other.MinX), Math.Min(MinY, other.MinY), Math.Max(MaxX, other.MaxX), Math.Max(MaxY, other.MaxY));
}
