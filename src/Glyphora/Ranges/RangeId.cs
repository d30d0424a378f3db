using System.Globalization;

namespace Halvane;

/// <summary>Names one range inside its source. The default value names none.</summary>
public readonly record struct RangeId
{
    public RangeId(ulong value)
    {
        ArgumentOutOfRangeException.ThrowIfZero(value);
        Value = value;
    }

    public ulong Value { get; }

    public bool IsValid => Value != 0;

    public override string ToString() => Value == 0 ? "Invalid" : Value.ToString(CultureInfo.InvariantCulture);
}
