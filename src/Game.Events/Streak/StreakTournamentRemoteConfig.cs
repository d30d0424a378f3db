using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentRemoteConfig : RemoteConfig
{
    /// <summary>So many wins in a row win the tournament.</summary>
    public const int StreakCountToComplete = 10;

    /// <summary>With this win the last of the crowd drop out.</summary>
    public const int RegularBotsStreakMax = 8;

    /// <summary>How many of the crowd drop out with an earlier win; the upper end is left out.</summary>
    public static readonly Vector2Int DecreaseRegularBotsPerLevelRange = new(1, 22);

    [RemoteJSONFieldGrowthbook("streak_tournament_remote_data", typeof(StreakTournamentRemoteData))] public StreakTournamentRemoteData RemoteData = new();
}

public sealed class StreakTournamentRemoteData
{
    [JsonProperty("is_streak_tournament_enabled")] public bool IsStreakTournamentEnabled { get; set; }
    [JsonProperty("level_to_unlock_streak_tournament")] public int MinCompletedLevels { get; set; } = 6;

    /// <summary>Those who outlast the crowd.</summary>
    [JsonProperty("major_bots_count")] public int MajorBotsCount { get; set; } = 9;

    /// <summary>The crowd.</summary>
    [JsonProperty("regular_bots_count")] public int RegularBotsCount { get; set; } = 90;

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

public sealed class StreakTournamentEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("remote_data")] public StreakTournamentRemoteData? RemoteData { get; set; }
}

public sealed class StreakTournamentEventSettingsFixationController(StreakTournamentRemoteConfig config)
    : BaseEventSettingsFixationController<StreakTournamentEventSettingsFixationStorageData>(EEventCategory.StreakTournament)
{
    protected override StreakTournamentEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        new() { EventId = eventId, RemoteData = config.RemoteData };

    protected override StreakTournamentEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings)
    {
        var data = Deserialize<StreakTournamentRemoteData>(additionalSettings);
        if (data is not null) (data.IsStreakTournamentEnabled, data.MinCompletedLevels, data.RestartCount) = (true, 0, 0);
        return new() { EventId = eventId, RemoteData = data };
    }
}
