using System.Globalization;

namespace Halvane;

/// <summary>Names a source of ranges for as long as the program runs.</summary>
public readonly record struct RangeSourceId
{
    internal RangeSourceId(ulong value) => Value = value;

    public ulong Value { get; }

    public bool IsValid => Value != 0;

    public override string ToString() => Value == 0 ? "Invalid" : Value.ToString(CultureInfo.InvariantCulture);
}
