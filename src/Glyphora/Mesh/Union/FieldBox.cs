using System.Numerics;

namespace Halvane;

/// <summary>A rectangle by its corners; empty when they are the wrong way round.</summary>
readonly record struct FieldBox(Vector2 Min, Vector2 Max)
{
    public static FieldBox Nothing => new(new(float.MaxValue), new(float.MinValue));

    public bool HasArea => Min.X < Max.X && Min.Y < Max.Y;

    public FieldBox Intersect(FieldBox other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));
    public FieldBox Enclose(FieldBox other) => other.HasArea ? new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max)) : this;
    public FieldBox Translated(Vector2 by) => new(Min + by, Max + by);

    public Vector4 ToVector4() => new(Min, Max.X, Max.Y);
}
