using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

public sealed class EnergyConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("lives_remote_data", typeof(EnergyRemoteData))] internal EnergyRemoteData m_energyRemoteData = new();

    public int MaxEnergyCount => m_energyRemoteData.MaxEnergyCount;

    /// <summary>How long the player waits for each life. At least a minute.</summary>
    public int EnergyRecoverMinutes => Math.Max(m_energyRemoteData.EnergyRecoverMinutes, 1);
}

public sealed class EnergyRemoteData
{
    [JsonProperty("max_lives")] public int MaxEnergyCount { get; set; } = 5;
    [JsonProperty("life_recover_minutes")] public int EnergyRecoverMinutes { get; set; } = 30;
}
