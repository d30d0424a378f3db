/*
 * Holds X and Y under one shared unit; equality, hash and text take both numbers and the unit as
 * they stand, without converting.
 */
using System.Numerics;

namespace Halvane;

/// <summary>Two numbers with one unit.</summary>
public struct UnitVector2(Vector2 value, UnitKind unit) : IEquatable<UnitVector2>
{
    public Vector2 value = value;
    public UnitKind unit = unit;

    public readonly bool Equals(UnitVector2 other) => value == other.value && unit == other.unit;
    public override readonly bool Equals(object? other) => other is UnitVector2 unitVector && Equals(unitVector);
    public override readonly int GetHashCode() => HashCode.Combine(value, unit);
    /// <summary>
    /// The unit is written once, after Y, and holds for both: (1, 2.5) in em gives "1 2.5em".
    /// </summary>
    public override readonly string ToString() => FormattableString.Invariant($"{value.X} {value.Y}{UnitNames.Name(unit)}");

    public static bool operator ==(UnitVector2 a, UnitVector2 b) => a.Equals(b);
    public static bool operator !=(UnitVector2 a, UnitVector2 b) => !a.Equals(b);
}
