using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Duels;

/// <summary>The rules of the duels, where their content lies, and how their towers look.</summary>
public sealed class DuelTowersRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("duel_towers_remote_data", typeof(DuelTowersRemoteData))]
    public DuelTowersRemoteData RemoteData = new();

    [RemoteJSONFieldGrowthbook("duel_towers_content_loader_data", typeof(DuelTowersLoaderData))]
    public DuelTowersLoaderData LoaderData = new();

    [RemoteJSONFieldGrowthbook("duel_towers_bot_settings", typeof(List<DuelTowersBotSettings>))]
    public List<DuelTowersBotSettings> BotSettings = [];

    [RemoteJSONFieldGrowthbook("duel_towers_force_finish_data", typeof(DuelTowersForceFinishEventData))]
    public DuelTowersForceFinishEventData ForceFinishEventData = new();

    public List<DuelTowersAuthorBundleVisualData> VisualDataList { get; set; } = [];
    public FieldAnimationConfig.CompleteLevelAnimation WinLevelAnimation { get; set; } = new();
    public FieldAnimationConfig.CompleteLevelAnimation LossLevelAnimation { get; set; } = new();
}

public sealed class DuelTowersLoaderData
{
    [JsonProperty("levels_url")] public string LevelsUrl { get; set; } = "";
    [JsonProperty("catalog_id")] public string CatalogId { get; set; } = "";
    [JsonProperty("catalog_label")] public string CatalogLabel { get; set; } = "";
}

/// <summary>Ends a run before its time.</summary>
public sealed class DuelTowersForceFinishEventData
{
    [JsonProperty("force_finish")] public bool ForceFinish { get; set; }

    /// <summary>Without telling the player.</summary>
    [JsonProperty("quiet_finish")] public bool QuietFinish { get; set; }
}

/// <summary>What the calendar says of a run: which towers it has, and what waits on top of them.</summary>
public sealed class DuelTowersEventCustomData
{
    [JsonProperty("config_name")] public string? ConfigName { get; set; }
    [JsonProperty("version")] public string? Version { get; set; }
    [JsonProperty("reward")] public List<RewardData> Rewards { get; set; } = [];
}

public enum EDuelTowerBotDifficulty
{
    Easy = 0,
    Medium = 1,
    Hard = 2,
    VeryHard = 3,
    Expert = 4,
}
