using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Play;

/// <summary>Whether a lost level of the campaign is put off, and another one comes in its place.</summary>
public sealed class ChangeLevelOnDefeatRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("change_level_on_defeat_data", typeof(ChangeLevelOnDefeatData))]
    readonly ChangeLevelOnDefeatData m_changeLevelOnDefeatData = new();

    public ChangeLevelOnDefeatData ChangeLevelOnDefeatData => m_changeLevelOnDefeatData;
}

public sealed class ChangeLevelOnDefeatData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }

    /// <summary>The first level, as the player counts, for which it holds.</summary>
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; } = 4;
}
