/*
 * Tests the hints and revives used in a level against two text conditions, joined by Operator.
 * Compare hands each count to CompareValues, which tries one sign after another through TryRead.
 * Text that fits no form gives false.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Zarnock.Game.Levels;

public enum EComparisonOperator
{
    or = 0,
    and = 1,
}

/// <summary>Conditions on the help that was used, such as "0", ">=2" or, for any number, "-1".</summary>
public sealed class LevelSegmentationHelpData
{
    [JsonProperty("used_hints")] public string Hints { get; set; } = "";
    [JsonProperty("used_revives")] public string Revives { get; set; } = "";
    [JsonProperty("operator")] public EComparisonOperator Operator { get; set; } = EComparisonOperator.and;

    public bool Compare(int usedHints, int usedRevives) => Operator == EComparisonOperator.and
        ? CompareValues(Hints, usedHints) && CompareValues(Revives, usedRevives)
        : CompareValues(Hints, usedHints) || CompareValues(Revives, usedRevives);

    /// <summary>
    /// Trying "&gt;" before "&gt;=" does no harm: for "&gt;=2" the first leaves "=2", which is no
    /// number, and the next reads 2. A plain "2" holds for exactly 2.
    /// </summary>
    public static bool CompareValues(string condition, int usedCount) =>
        TryRead(condition, "", out var value) ? value < 0 || usedCount == value
        : TryRead(condition, ">", out value) ? usedCount > value
        : TryRead(condition, ">=", out value) ? usedCount >= value
        : TryRead(condition, "<", out value) ? usedCount < value
        : TryRead(condition, "<=", out value) ? usedCount <= value
        : TryRead(condition, "=", out value) && usedCount == value;

    static bool TryRead(string condition, string sign, out int value)
    {
        value = 0;
        // White space before the number is allowed, so ">= 2" reads as 2.
        return condition.StartsWith(sign, StringComparison.Ordinal)
            && int.TryParse(condition.AsSpan(sign.Length), NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
    }
}
