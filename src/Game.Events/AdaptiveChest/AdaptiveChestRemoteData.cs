using Newtonsoft.Json;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>What the calendar says of a chain of runs, in the custom data of the first.</summary>
public sealed class AdaptiveChestRemoteData
{
    /// <summary>How many runs it may have in all.</summary>
    [JsonProperty("restart_count")] public int RestartCount { get; set; }

    /// <summary>Minutes from the end of one to the next.</summary>
    [JsonProperty("restart_delay")] public int RestartDelay { get; set; }

    /// <summary>Minutes that a video takes off.</summary>
    [JsonProperty("rw_restart_delay_decrease")] public int RestartDelayDecrease { get; set; }

    [JsonProperty("duration_hours")] public int DurationHours { get; set; }
}
