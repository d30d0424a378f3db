using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>The levels that the settings list, in the order in which they are played. After the last, some of them come again.</summary>
public sealed class LevelsConfig : RemoteConfig
{
    [RemoteJSONField("levels_config_list", typeof(List<LevelsBundle>))]
    public List<LevelsBundle> Bundles = [];

    /// <summary>Says which come again. Without it, all that may, in their order.</summary>
    readonly RepeatLevelsConfig? m_repeatLevelsConfig = null;

    [Inject] LevelsBundleProvider m_levelsBundleProvider = null!;

    public LevelConfig GetLevelConfig(int levelIndex)
    {
        var levels = m_levelsBundleProvider.Levels;
        return levels.ElementAtOrDefault(levelIndex) ?? (m_repeatLevelsConfig ?? new RepeatQueueLevelsConfig()).GetRepeatLevel(levelIndex, levels);
    }

    /// <summary>A level and the parts that it is played in.</summary>
    public sealed class LevelConfig
    {
        [JsonProperty("level_id")] public string LevelId { get; set; } = "";

        /// <summary>It may come again after the last level.</summary>
        [JsonProperty("repeat_level")] public bool RepeatLevel { get; set; } = true;
        [JsonProperty("sublevel_ids")] public List<string> SubLevels { get; set; } = [];
    }
}

public sealed class LevelsBundle
{
    [JsonProperty("bundle_id")] public string BundleId { get; set; } = LevelsData.DefaultLevelsBundle;
    [JsonProperty("levels_list")] public List<LevelsConfig.LevelConfig> Levels { get; set; } = [];
}
