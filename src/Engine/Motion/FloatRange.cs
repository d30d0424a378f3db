namespace Zarnock.Engine.Motion;

/// <summary>Numbers from one to another, of which a particle takes any.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public float At(float share) => Min + (Max - Min) * share;

    public static implicit operator FloatRange(float value) => new(value, value);
    public static implicit operator FloatRange((float Min, float Max) range) => new(range.Min, range.Max);
}
