/*
 * Holds the tournament's settings in two forms. TournamentRemoteConfig has the present values,
 * with defaults in its fields, and CreateRemoteData gathers them with the bots' data into a
 * TournamentRemoteData, the form that is recorded for an event and read back through
 * TournamentProvider. The other classes are the JSON parts of both: rivals by difficulty, and
 * rewards by place.
 */
using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Tournament;

public sealed class TournamentRemoteConfig : RemoteConfig
{
    [RemoteBoolFieldGrowthbook("tournament_module_enabled")] public bool IsTournamentEnabled = true;

    /// <summary>What a won level is worth.</summary>
    [RemoteIntFieldGrowthbook("tournament_level_points_count")] public int TournamentLevelPointsCount = 20;

    /// <summary>
    /// The default has no counts, so without a remote value the dice controller creates no rivals.
    /// </summary>
    [RemoteJSONFieldGrowthbook("tournament_bots_data", typeof(TournamentBotRemoteData))]
    public TournamentBotRemoteData TournamentBotRemoteData = new();

    [RemoteJSONFieldGrowthbook("tournament_reward_data", typeof(List<TournamentRemoteRewardData>))]
    public List<TournamentRemoteRewardData> TournamentRewardRemoteData = [];

    /// <summary>For a tournament that begins now.</summary>
    public TournamentRemoteData CreateRemoteData(BotsProvider bots) => new()
    {
        IsTournamentEnabled = IsTournamentEnabled,
        TournamentLevelPointsCount = TournamentLevelPointsCount,
        TournamentBotRemoteData = TournamentBotRemoteData,
        TournamentRewardRemoteData = TournamentRewardRemoteData,
        BotsData = bots.GetBotsData(TournamentController.EventName),
    };
}

/// <summary>The settings of one tournament.</summary>
public sealed class TournamentRemoteData
{
    [JsonProperty("tournament_module_enabled")] public bool IsTournamentEnabled { get; set; }
    /// <summary>
    /// Has no default of its own: a record that lacks this key gives 0, not the 20 of the config.
    /// </summary>
    [JsonProperty("tournament_level_points_count")] public int TournamentLevelPointsCount { get; set; }
    [JsonProperty("tournament_bots_data")] public TournamentBotRemoteData TournamentBotRemoteData { get; set; } = new();
    [JsonProperty("tournament_reward_data")] public List<TournamentRemoteRewardData> TournamentRewardRemoteData { get; set; } = [];
    [JsonProperty("bots_data")] public BotsData? BotsData { get; set; }
}

public sealed class TournamentBotRemoteData
{
    /// <summary>Rivals follow a curve, measured by the player. Else they throw dice each hour, by the lists below.</summary>
    [JsonProperty("use_new_system")] public bool UseNewSystem { get; set; }

    /// <summary>
    /// Matched to the counts by difficulty. A difficulty that is counted but missing here gets a
    /// pace from 0 to 0 levels.
    /// </summary>
    [JsonProperty("difficulty_data")] public List<TournamentBotDifficultyData> TournamentBotDifficultyDataList { get; set; } = [];
    /// <summary>
    /// Each entry adds its own rivals, so 3 of one difficulty and 5 of another make 8.
    /// </summary>
    [JsonProperty("bots_count")] public List<TournamentBotsCountData> BotsCountData { get; set; } = [];

    public int GetBotsCount() => BotsCountData.Sum(data => data.Count);
}

/// <summary>How many levels a rival wins in a day; both ends count.</summary>
public sealed class TournamentBotDifficultyData
{
    [JsonProperty("difficulty")] public ETournamentBotDifficulty BotDifficulty { get; set; }
    [JsonProperty("levels_passed_start")] public int LevelsPassedStart { get; set; }
    [JsonProperty("levels_passed_end")] public int LevelsPassedEnd { get; set; }
}

public sealed class TournamentBotsCountData
{
    [JsonProperty("difficulty")] public ETournamentBotDifficulty BotDifficulty { get; set; }
    [JsonProperty("count"), UpTo(100)] public int Count { get; set; }
}

public sealed class TournamentRemoteRewardData
{
    /// <summary>
    /// Counted from 1, as GetPlayerPlace counts, and compared for equality.
    /// </summary>
    [JsonProperty("place")] public int Place { get; set; }
    /// <summary>
    /// Finds the icon and the chest in TournamentRewardVisualConfig; a type without an entry there
    /// has no picture.
    /// </summary>
    [JsonProperty("reward_type")] public ETournamentRewardType RewardType { get; set; }
    [JsonProperty("rewards")] public List<RewardData> RewardDataList { get; set; } = [];
}
