using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentRemoteData
{
    [JsonProperty("is_streak_tournament_enabled")] public bool IsStreakTournamentEnabled { get; set; }
    [JsonProperty("level_to_unlock_streak_tournament")] public int MinCompletedLevels { get; set; } = 6;

    /// <summary>Those who outlast the crowd.</summary>
    [JsonProperty("major_bots_count"), UpTo(1000)] public int MajorBotsCount { get; set; } = 9;

    /// <summary>The crowd.</summary>
    [JsonProperty("regular_bots_count"), UpTo(1000)] public int RegularBotsCount { get; set; } = 90;

    [JsonProperty("streak_tournament_duration_hours")] public int DurationHours { get; set; } = 24;

    /// <summary>Further tournaments after the first of a day.</summary>
    [JsonProperty("streak_tournament_maximum_number_of_events_per_schedule")] public int RestartCount { get; set; } = 3;

    /// <summary>Minutes from the end of one to the next.</summary>
    [JsonProperty("restart_delay")] public int RestartDelay { get; set; } = 60;

    /// <summary>Minutes that a video takes off that wait.</summary>
    [JsonProperty("minutes_to_reset_for_RV")] public int RwRestartDelayDecrease { get; set; } = 45;

    /// <summary>A further one needs more of the day than this.</summary>
    [JsonProperty("restart_time_limit_hours")] public int RestartTimeLimitHours { get; set; } = 4;

    /// <summary>What a winner gets on top for a video.</summary>
    [JsonProperty("streak_tournament_extra_reward")] public RewardData? ExtraReward { get; set; }

    [JsonProperty("streak_tournament_first_reward")] public StreakTournamentRewardData? FirstRewardData { get; set; }
    [JsonProperty("streak_tournament_regular_reward")] public StreakTournamentRewardData? RegularRewardData { get; set; }
}

public sealed class StreakTournamentRewardData
{
    /// <summary>What the winners share.</summary>
    public RewardData RewardData { get; set; } = new();

    /// <summary>The last that applies counts.</summary>
    public StreakTournamentBotsSegment[] Segmentation { get; set; } = [];
}

/// <summary>Who has used at least so many hints shares the prize with so many rivals.</summary>
public sealed class StreakTournamentBotsSegment
{
    public int SpentBoostersCount { get; set; }
    public int WinningBotsCount { get; set; }
}
