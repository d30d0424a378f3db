using Newtonsoft.Json;

namespace Zarnock.Game.Rewards;

/// <summary>What the id of a <see cref="RewardType.LevelProgress"/> tells.</summary>
public sealed class RewardLevelProgressData
{
    /// <summary>Below 0 it moves the player back.</summary>
    [JsonProperty("endless_add_levels")] public int EndlessAddLevels { get; set; }
    /// <summary>As the player counts; 0 for none.</summary>
    [JsonProperty("endless_set_level")] public int EndlessSetLevel { get; set; }
    /// <summary>Ids with commas between them.</summary>
    [JsonProperty("monthly_levels")] public string? MonthlyLevels { get; set; }
    [JsonProperty("events_progress")] public List<RewardEventProgressData>? Events { get; set; }
}
