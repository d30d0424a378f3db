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

public sealed class DuelTowersRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; }
    [JsonProperty("points_per_correct_letter")] public int ScorePerLetter { get; set; } = 1;
    [JsonProperty("points_per_wrong_letter")] public int ScorePerWrongLetter { get; set; } = -1;
    [JsonProperty("points_per_hint")] public int ScorePerHint { get; set; } = 1;

    /// <summary>For each character of a word that is finished.</summary>
    [JsonProperty("points_per_correct_word")] public int ScorePerWord { get; set; } = 1;

    [JsonProperty("revive_additional_score")] public int ReviveAdditionalScore { get; set; } = 5;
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

/// <summary>How an opponent of one difficulty plays. Times are seconds.</summary>
public sealed class DuelTowersBotSettings
{
    [JsonProperty("difficulty")] public int Difficulty { get; set; }
    [JsonProperty("bot_action_interval")] public float ActionInterval { get; set; } = 1500;
    [JsonProperty("bot_action_random_delta")] public float ActionRandomDelta { get; set; } = 400;
    [JsonProperty("bot_rezezad_per_action")] public int CharactersPerAction { get; set; } = 1;
    [JsonProperty("bot_accuracy")] public float Accuracy { get; set; } = 0.15f;
    [JsonProperty("bot_word_completion_chance")] public float WordCompletionChance { get; set; } = 0.05f;
    [JsonProperty("bot_speed_progress_scaling")] public List<DuelTowersBotSpeedScalingSettings> SpeedScalingSettings { get; set; } = [];
}

/// <summary>Stretches the opponent's pauses while the player has solved so many percent.</summary>
public sealed class DuelTowersBotSpeedScalingSettings
{
    [JsonProperty("player_progress_from")] public int PlayerProgressFrom { get; set; }
    [JsonProperty("player_progress_to")] public int PlayerProgressTo { get; set; }
    [JsonProperty("speed_progress_scaling")] public float SpeedScaling { get; set; }

    public bool InRange(int progress) => progress >= PlayerProgressFrom && progress <= PlayerProgressTo;
}
