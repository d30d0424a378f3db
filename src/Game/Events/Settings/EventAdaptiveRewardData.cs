using Newtonsoft.Json;

namespace Zarnock.Game.Events;

/// <summary>How the rewards of an event grow with what the player does in it.</summary>
public sealed class EventAdaptiveRewardData
{
    [JsonProperty("event_name")] public string EventName { get; set; } = "";
    [JsonProperty("min_rewards")] public int MinRewards { get; set; } = 1;
    [JsonProperty("max_rewards")] public int MaxRewards { get; set; } = -1;
    [JsonProperty("rv_get_hint")] public float RwGetHint { get; set; } = 0.5f;
    [JsonProperty("rv_get_x")] public float RwGetX { get; set; } = 0.5f;
    [JsonProperty("revive")] public float Revive { get; set; } = 0.5f;
    [JsonProperty("use_hint")] public float UseHint { get; set; } = 0.2f;
}
