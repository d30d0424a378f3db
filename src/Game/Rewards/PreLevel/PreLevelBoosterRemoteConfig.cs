using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Rewards;

/// <summary>The pause after a refusal, for players who take so many of a hundred offers. The minutes or the levels end it.</summary>
public sealed class PreLevelBoosterUsageCooldown
{
    [JsonProperty("usage_rate_min")] public int UsageRateMin { get; set; }
    [JsonProperty("usage_rate_max")] public int UsageRateMax { get; set; }
    [JsonProperty("cooldown_minutes")] public int CooldownMinutes { get; set; }
    [JsonProperty("cooldown_levels")] public int CooldownLevels { get; set; }
}

public sealed class PreLevelBoosterRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("pre_level_boost_remote_data", typeof(PreLevelBoosterRemoteData))] PreLevelBoosterRemoteData m_remoteData = new();

    public PreLevelBoosterRemoteData RemoteData => m_remoteData;
}
