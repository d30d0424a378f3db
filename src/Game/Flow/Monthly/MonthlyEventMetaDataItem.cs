/*
 * Tells for one month which version and configuration its levels have, with a second pair for
 * debug, and is found by a key made of year and month.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Flow;

public sealed class MonthlyEventMetaDataItem
{
    [JsonProperty("year")] public int Year { get; set; }
    [JsonProperty("month")] public int Month { get; set; }
    [JsonProperty("version_name")] public string? VersionName { get; set; } = "1.0.0";
    [JsonProperty("config_name")] public string? ConfigName { get; set; } = "Default";
    [JsonProperty("version_name_debug")] public string? VersionNameDebug { get; set; } = "1.0.0";
    [JsonProperty("config_name_debug")] public string? ConfigNameDebug { get; set; } = "Default";

    /// <summary>
    /// Has to equal what ToFileKey makes, so the month gets no leading zero: 2026 and 5 give
    /// "2026_5".
    /// </summary>
    public string GetBundleName() => $"{Year}_{Month}";
}
