using System.Numerics;

namespace Zarnock.Engine;

/// <summary>A rectangle by its lower left corner and its size; y points up.</summary>
public record struct Rect(float X, float Y, float Width, float Height)
{
    public Rect(Vector2 position, Vector2 size) : this(position.X, position.Y, size.X, size.Y) { }

    public readonly float XMin => X;
    public readonly float YMin => Y;
    public readonly float XMax => X + Width;
    public readonly float YMax => Y + Height;
    public readonly Vector2 Position => new(X, Y);
    public readonly Vector2 Size => new(Width, Height);
    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Rect FromMinMax(Vector2 min, Vector2 max) => new(min, max - min);

    /// <summary>The lower and left edges belong to the rectangle, the upper and right ones do not.</summary>
    public readonly bool Contains(Vector2 point) => point.X >= X && point.X < XMax && point.Y >= Y && point.Y < YMax;

    /// <summary>The smallest rectangle around both.</summary>
    public readonly Rect Including(Rect other) =>
        FromMinMax(Vector2.Min(Position, other.Position), Vector2.Max(Position + Size, other.Position + other.Size));

    /// <summary>What lies in both; without size when nothing does.</summary>
    public readonly Rect Within(Rect other)
    {
        var min = Vector2.Max(Position, other.Position);
        return new(min, Vector2.Max(Vector2.Min(Position + Size, other.Position + other.Size) - min, Vector2.Zero));
    }

    public readonly bool Overlaps(Rect other) => other.XMax > X && other.X < XMax && other.YMax > Y && other.Y < YMax;
}
