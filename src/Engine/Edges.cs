using System.Numerics;

namespace Zarnock.Engine;

/// <summary>Distances from the four edges of a rectangle, inwards.</summary>
public readonly record struct Edges(float Left = 0, float Bottom = 0, float Right = 0, float Top = 0)
{
    public Vector2 Sum => new(Left + Right, Bottom + Top);

    public static Edges All(float distance) => new(distance, distance, distance, distance);

    public Rect Shrink(Rect rect) => new(rect.X + Left, rect.Y + Bottom, rect.Width - Left - Right, rect.Height - Bottom - Top);

    /// <summary>X left, Y bottom, Z right, W top.</summary>
    public static implicit operator Edges(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
    public static implicit operator Vector4(Edges e) => new(e.Left, e.Bottom, e.Right, e.Top);
}
