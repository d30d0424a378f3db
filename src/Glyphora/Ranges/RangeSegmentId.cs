/*
 * Wraps a number that the constructor refuses to take as zero, so that default alone is invalid
 * and prints as "Invalid".
 */
using System.Globalization;

namespace Halvane;

/// <summary>Names one piece of a range.</summary>
public readonly record struct RangeSegmentId
{
    public RangeSegmentId(uint value)
    {
        ArgumentOutOfRangeException.ThrowIfZero(value);
        Value = value;
    }

    public uint Value { get; }

    public bool IsValid => Value != 0;

    public override string ToString() => Value == 0 ? "Invalid" : Value.ToString(CultureInfo.InvariantCulture);
}
