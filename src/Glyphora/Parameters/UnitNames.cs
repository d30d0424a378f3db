/*
 * Translates between unit kinds and their written names; reading walks one table while writing
 * goes through a switch, so a new unit needs an entry in both.
 */
namespace Halvane;

/// <summary>How units are written in parameters.</summary>
public static class UnitNames
{
    /// <summary>In the order in which a token's end is compared with them.</summary>
    public static readonly IReadOnlyList<(string Name, UnitKind Kind)> All =
        [("px", UnitKind.Absolute), ("%", UnitKind.Percent), ("em", UnitKind.Em), ("delta", UnitKind.Delta), ("abs", UnitKind.Absolute)];

    /// <summary>
    /// Absolute has two names in the table but is written as "px", so "abs" read in comes back out
    /// as "px".
    /// </summary>
    public static string Name(UnitKind unit) => unit switch
    {
        UnitKind.Percent => "%",
        UnitKind.Em => "em",
        UnitKind.Delta => "delta",
        _ => "px",
    };

    public static bool TryKind(string? name, out UnitKind unit)
    {
        foreach (var (known, kind) in All)
        {
            if (!known.Equals(name, StringComparison.OrdinalIgnoreCase)) continue;
            unit = kind;
            return true;
        }
        // Absolute is also a real result, so only the return value tells an unknown or null name.
        unit = UnitKind.Absolute;
        return false;
    }

    public static UnitKind Kind(string name) =>
        TryKind(name, out var unit) ? unit : throw new ArgumentException($"Unknown unit name '{name}'.", nameof(name));
}
