using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Arithmetic of rectangles. One without width or height is empty.</summary>
public static class ImageBounds
{
    /// <summary>The rectangle around a transformed one.</summary>
    public static Rect Transform(in Matrix4x4 matrix, Rect rect)
    {
        var min = new Vector2(float.PositiveInfinity);
        var max = -min;
        foreach (var corner in (ReadOnlySpan<Vector2>)[rect.Position, new(rect.XMin, rect.YMax), new(rect.XMax, rect.YMin), new(rect.XMax, rect.YMax)])
        {
            var point = Vector2.Transform(corner, matrix);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }
        return Rect.FromMinMax(min, max);
    }

    /// <summary>Takes a rectangle from the space of one node to that of another.</summary>
    public static Rect Transform(Node from, Rect rect, Node to) =>
        from.TryGetMatrixTo(to, out var matrix) ? Transform(matrix, rect) : default;

    /// <summary>What two rectangles share; of two that don't meet, an empty one.</summary>
    public static Rect Intersect(Rect a, Rect b)
    {
        var (x, y) = (Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        return new(x, y, Math.Max(0, Math.Min(a.XMax, b.XMax) - x), Math.Max(0, Math.Min(a.YMax, b.YMax) - y));
    }

    public static Rect Union(Rect a, Rect b)
    {
        if (IsEmpty(a)) return b;
        if (IsEmpty(b)) return a;
        return Rect.FromMinMax(Vector2.Min(a.Position, b.Position), Vector2.Max(new(a.XMax, a.YMax), new(b.XMax, b.YMax)));
    }

    public static Rect Expand(Rect rect, Vector2 extent) => IsEmpty(rect) ? default : new(rect.Position - extent, rect.Size + 2 * extent);

    public static Rect Translate(Rect rect, Vector2 offset) => new(rect.Position + offset, rect.Size);

    /// <summary>A matrix without everything that leads out of the plane.</summary>
    public static Matrix4x4 PlaneTransform(in Matrix4x4 matrix) =>
        new(matrix.M11, matrix.M12, 0, 0, matrix.M21, matrix.M22, 0, 0, 0, 0, 1, 0, matrix.M41, matrix.M42, 0, 1);

    /// <summary>A matrix that flattens everything has no inverse: the result is all zero, which leaves of any rectangle an empty one.</summary>
    public static Matrix4x4 Inverse(in Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out var inverse) ? inverse : default;

    public static bool IsFinite(Rect rect) => float.IsFinite(rect.XMax) && float.IsFinite(rect.YMax);

    public static bool IsEmpty(Rect rect) => !(rect.Width > 0 && rect.Height > 0);
}
