/*
 * Holds the settings of the mode that can come from remote JSON. PictureCluesRemoteConfig has two
 * objects, each bound to its own key: one says whether the mode is on and how levels unlock, the
 * other where the levels are fetched from. Other classes read them through the two getters. Until
 * remote values arrive, the defaults written here apply.
 */
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesRemoteConfig : RemoteConfig
{
    /// <summary>
    /// Created at once, so that a reader finds an object with defaults, not null, before anything
    /// is fetched.
    /// </summary>
    [RemoteJSONFieldGrowthbook("picture_clues_remote_data", typeof(PictureCluesRemoteData))] internal PictureCluesRemoteData m_remoteData = new();
    [RemoteJSONFieldGrowthbook("picture_clues_bundle_loader_data", typeof(PictureCluesBundleLoaderData))] internal PictureCluesBundleLoaderData m_loaderData = new();

    public PictureCluesRemoteData RemoteData => m_remoteData;
    public PictureCluesBundleLoaderData LoaderData => m_loaderData;
}

public sealed class PictureCluesRemoteData
{
    /// <summary>
    /// False when the JSON leaves it out: the mode has to be switched on expressly.
    /// </summary>
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [JsonProperty("hand_tutorial_type")] public EPictureCluesHandTutorialType HandTutorialType { get; set; }

    /// <summary>From the lowest level on.</summary>
    [JsonProperty("unlock_levels_data")] public List<PictureCluesUnlockLevelData> UnlockLevelData { get; set; } = [];
}

/// <summary>So many solved levels of the campaign bring so many more levels with pictures.</summary>
public sealed class PictureCluesUnlockLevelData
{
    [JsonProperty("endless_level_number_complete")] public int EndlessLevelNumber { get; set; }
    [JsonProperty("levels_count_to_unlock")] public int UnlockLevelsCount { get; set; }
}

/// <summary>Where the levels and their pictures lie on the content server.</summary>
public sealed class PictureCluesBundleLoaderData
{
    /// <summary>
    /// Json.NET leaves a property alone when its field is absent, so each of these three defaults
    /// stands by itself.
    /// </summary>
    [JsonProperty("server_path")] public string ServerPath { get; set; } = "https://services.zarnock.local/Zarnock/Levels/PictureClues";
    [JsonProperty("config_name")] public string ConfigName { get; set; } = "Default";
    [JsonProperty("version")] public string Version { get; set; } = "1.0.0";
}
