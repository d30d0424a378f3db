using Newtonsoft.Json;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Regatta;

[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class RegattaRemoteData
{
    [JsonProperty("is_regatta_enabled")] public bool IsRegattaEnabled { get; set; }
    [JsonProperty("progress_per_level")] public float ProgressPerLevel { get; set; } = 1;
    [JsonProperty("progress_count_to_complete")] public float ProgressCountToComplete { get; set; } = 10;
    [JsonProperty("min_completed_levels")] public int MinCompletedLevels { get; set; } = 6;

    /// <summary>But no race goes on past midnight.</summary>
    [JsonProperty("regatta_duration_hours")] public int DurationHours { get; set; } = 12;
    [JsonProperty("participants_segments_settings")] public List<RegattaBotsSegmentConfig> RegattaBotsSegmentConfigs { get; set; } = [];

    /// <summary>One for each winning place.</summary>
    [JsonProperty("regatta_rewards")] public List<RegattaRewardData> RewardData { get; set; } = [];

    /// <summary>For a winner who watches a video.</summary>
    [JsonProperty("regatta_extra_reward")] public RewardData? ExtraReward { get; set; }

    /// <summary>The amounts are a surprise: one of these, by how many boosters the player uses.</summary>
    [JsonProperty("segment_reward")] public bool SegmentReward { get; set; }
    [JsonProperty("regatta_segmented_rewards")] public List<int> SegmentedRewards { get; set; } = [];

    /// <summary>How often a winner may race again on the same day, after how many minutes, and how many of these a video takes off.</summary>
    [JsonProperty("restart_count")] public int RestartCount { get; set; } = 2;
    [JsonProperty("restart_delay")] public int RestartDelay { get; set; } = 60;
    [JsonProperty("rw_restart_delay_decrease")] public int RwRestartDelayDecrease { get; set; } = 30;

    /// <summary>More of the day than this must be left for another race.</summary>
    [JsonProperty("restart_time_limit_hours")] public int RestartTimeLimitHours { get; set; } = 4;
}

public sealed class RegattaRewardData
{
    public List<RewardData> Rewards { get; set; } = [];
}

/// <summary>Who races against the players of a group.</summary>
public sealed class RegattaBotsSegmentConfig
{
    public int SegmentationGroup { get; set; }
    public List<ETournamentBotDifficulty> Participants { get; set; } = [];
}
