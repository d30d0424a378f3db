using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>What the reports need to know from one start to the next. Times are seconds since 1970, amounts are US dollars.</summary>
public sealed class AnalyticsData
{
    [JsonProperty("_activeDays")] List<long> m_activeDays = [];

    /// <summary>UTC.</summary>
    [HappenedAt, JsonProperty("m_firstLaunch")] public DateTime FirstLaunch { get; set; }

    /// <summary>Local time. It moves once a day.</summary>
    [HappenedAt, JsonProperty("m_lastLaunch")] public DateTime LastLaunch { get; set; }

    /// <summary>How often the game was started.</summary>
    [JsonProperty("m_sessionsCount")] public int SessionsCount { get; set; }

    // The last milestone of each kind that was dealt with.
    [JsonProperty("m_loggedSet_level_finished")] public int LoggedLevelFinished { get; set; }
    [JsonProperty("m_loggedSet_level_completed_N_d7")] public int LoggedLevelCompletedD7 { get; set; }
    [JsonProperty("m_loggedRewardVideoWatchCount")] public int LoggedRewardVideoWatchCount { get; set; }

    [JsonProperty("m_rewardVideoWatchCount")] public int RewardVideoWatchCount { get; set; }
    [JsonProperty("m_intersWatchCount")] public int IntersWatchCount { get; set; }

    /// <summary>What all advertisements have brought in.</summary>
    [JsonProperty("m_cumulativeRevenue")] public decimal CumulativeRevenue { get; set; }

    /// <summary>On how many days of the first week the game ran, and the last of them by local time.</summary>
    [JsonProperty("m_activeDays")] public uint ActiveDaysCount { get; set; }
    [HappenedAt] public DateTime LastCountedDay { get; set; }

    [JsonProperty("m_inappPurchases")] public Dictionary<long, decimal> InappPurchases { get; set; } = [];
    [JsonProperty("m_adsRevenue")] public Dictionary<long, decimal> AdsRevenue { get; set; } = [];

    /// <summary>The seconds of each session, by its start.</summary>
    [JsonProperty("_gameSessions")] public Dictionary<long, int> GameSessions { get; set; } = [];
    [JsonProperty("_rewardVideoWatches")] public List<long> RewardVideoWatches { get; set; } = [];

    /// <summary>The last day before today on which the game was started.</summary>
    [HappenedAt] public DateTime PrevLoginDay { get; set; }
    public CpmData InterCPM { get; set; } = new();
    public CpmData RewardCPM { get; set; } = new();
    public AdValueActualData AdValueActual { get; set; } = new();

    /// <summary>The midnights of the days on which the player really played, the oldest first.</summary>
    [JsonIgnore] public IReadOnlyList<long> ActiveDays => m_activeDays;

    public void AddActiveDay(DateTimeOffset moment)
    {
        Log.Info($"Active day registered: {moment:d}");
        m_activeDays = [.. m_activeDays.Union([new DateTimeOffset(moment.Date, moment.Offset).ToUnixTimeSeconds()]).Order()];
    }
}

/// <summary>What the advertisements of one kind were worth.</summary>
public sealed class CpmData
{
    /// <summary>−1 until there was one.</summary>
    public decimal First { get; set; } = -1;
    public decimal Last { get; set; }
    public Dictionary<long, decimal> All { get; set; } = [];
}

public sealed class AdValueActualData
{
    /// <summary>So much of the revenue was reported already.</summary>
    public decimal TotalSent { get; set; }
}
