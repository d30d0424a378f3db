/*
 * Decides by one remote JSON value whether the levels packed with the program are used, and which
 * chain of them.
 */
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

public sealed class PersistentLevelsRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("persistent_levels_remote", typeof(PersistentLevelsRemoteData))]
    readonly PersistentLevelsRemoteData m_persistentLevelsRemoteData = new();

    public bool UseLocalLevels => m_persistentLevelsRemoteData.UseLocalLevels;
    public string LevelsChainId => m_persistentLevelsRemoteData.LevelsChainId;
}

public sealed class PersistentLevelsRemoteData
{
    [JsonProperty("use_local_levels")] public bool UseLocalLevels { get; set; }
    /// <summary>
    /// Must equal the ChainId of a packed chain exactly, or no levels are found.
    /// </summary>
    [JsonProperty("levels_chain_id")] public string LevelsChainId { get; set; } = "default";
}
