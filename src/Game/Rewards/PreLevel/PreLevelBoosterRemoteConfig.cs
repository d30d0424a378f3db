using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>How a turn of the reel is come by.</summary>
public enum EPreLevelBoosterGetAction
{
    None = -1,
    Free = 0,
    /// <summary>For a video.</summary>
    Rw = 1,
    /// <summary>Once more, for a video.</summary>
    Reroll = 2,
}

public sealed class PreLevelBoosterRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    /// <summary>Levels of the campaign that must be won.</summary>
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; } = 10;
    /// <summary>Who has lost a level so often gets the offer without waiting.</summary>
    [JsonProperty("restart_same_level_in_row")] public int RestartSameLevelInRow { get; set; } = 3;
    [JsonProperty("cooldown_by_usage")] public List<PreLevelBoosterUsageCooldown> UseCooldownList { get; set; } = [];
    /// <summary>Of so many offers that are refused in a row, the last is free.</summary>
    [JsonProperty("number_of_rejects_in_row")] public int NumberOfRejectsInRow { get; set; } = 5;
    /// <summary>Nothing is offered before a new level to who has won so many in a row; 0 leaves nobody out.</summary>
    [JsonProperty("wins_without_offer")] public int WinsWithoutOffer { get; set; }
    /// <summary>The pause after any offer, however it was answered.</summary>
    [JsonProperty("rest_minutes")] public int RestMinutes { get; set; }
    [JsonProperty("booster_lists")] public List<PreLevelBoosterListData> BoosterLists { get; set; } = [];
}

/// <summary>The pause after a refusal, for players who take so many of a hundred offers. The minutes or the levels end it.</summary>
public sealed class PreLevelBoosterUsageCooldown
{
    [JsonProperty("usage_rate_min")] public int UsageRateMin { get; set; }
    [JsonProperty("usage_rate_max")] public int UsageRateMax { get; set; }
    [JsonProperty("cooldown_minutes")] public int CooldownMinutes { get; set; }
    [JsonProperty("cooldown_levels")] public int CooldownLevels { get; set; }
}

public sealed class PreLevelBoosterListData
{
    [JsonProperty("action")] public EPreLevelBoosterGetAction Action { get; set; }
    [JsonProperty("id_list")] public List<string>? IdsList { get; set; }
}

public sealed class PreLevelBoosterRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("pre_level_boost_remote_data", typeof(PreLevelBoosterRemoteData))] PreLevelBoosterRemoteData m_remoteData = new();

    public PreLevelBoosterRemoteData RemoteData => m_remoteData;
}

public sealed class PreLevelBoosterModuleProvider(PreLevelBoosterRemoteConfig config, GameBoosterDataProvider boosters)
{
    public PreLevelBoosterRemoteData GetRemoteData() => config.RemoteData;

    public IReadOnlyList<LevelBoosterConfig> GetAllPreLevelBoosterConfigs() => boosters.GetAllPreLevelBoosterConfigs();

    public LevelBoosterConfig? GetBoosterConfig(string id) => boosters.GetLevelBoosterConfig(id);

    /// <summary>What the reel lands on when none of those in the settings fits the level.</summary>
    public LevelBoosterConfig? GetDefaultConfig() => GetBoosterConfig("extra_mistakes");

    public IReadOnlyList<string> GetBoosterIdList(EPreLevelBoosterGetAction action) => config.RemoteData.BoosterLists.Find(list => list.Action == action)?.IdsList ?? [];

    public PreLevelBoosterUsageCooldown? GetUsageCooldown(int rate) => config.RemoteData.UseCooldownList.Find(row => row.UsageRateMin <= rate && rate <= row.UsageRateMax);

    /// <summary>Not where cards are laid, and not against an opponent.</summary>
    public bool IsAvailableByMode(ELevelMode mode) => mode is not (ELevelMode.SolitaireEvent or ELevelMode.SolitaireEndless or ELevelMode.DuelTowers);
}
