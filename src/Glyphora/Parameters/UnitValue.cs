/*
 * Pairs a number with the unit it counts in; the pair is stored, compared and written as given,
 * and an em size comes in only when pixels are asked for.
 */
namespace Halvane;

/// <summary>A number with its unit.</summary>
public struct UnitValue(float value, UnitKind unit) : IEquatable<UnitValue>
{
    public float value = value;
    public UnitKind unit = unit;

    public static UnitValue Absolute(float value) => new(value, UnitKind.Absolute);
    public static UnitValue Percent(float value) => new(value, UnitKind.Percent);
    public static UnitValue Em(float value) => new(value, UnitKind.Em);
    public static UnitValue Delta(float value) => new(value, UnitKind.Delta);

    /// <summary>Only em values depend on the size; percentages and changes are the modifier's to read.</summary>
    public readonly float ResolvePx(float emSize) => ResolvePx(value, unit, emSize);

    /// <summary>
    /// 1.5 em at a size of 20 gives 30, but 50 percent gives 50 at any size, so check the unit
    /// before taking the result for pixels.
    /// </summary>
    public static float ResolvePx(float value, UnitKind unit, float emSize) => unit == UnitKind.Em ? value * emSize : value;

    /// <summary>
    /// Nothing is converted here: 1 em and 16 px differ, whatever the size.
    /// </summary>
    public readonly bool Equals(UnitValue other) => value == other.value && unit == other.unit;
    public override readonly bool Equals(object? other) => other is UnitValue unitValue && Equals(unitValue);
    public override readonly int GetHashCode() => HashCode.Combine(value, unit);
    /// <summary>
    /// The invariant culture keeps the decimal point, as in "1.5em".
    /// </summary>
    public override readonly string ToString() => FormattableString.Invariant($"{value}{UnitNames.Name(unit)}");

    public static bool operator ==(UnitValue a, UnitValue b) => a.Equals(b);
    public static bool operator !=(UnitValue a, UnitValue b) => !a.Equals(b);
}
