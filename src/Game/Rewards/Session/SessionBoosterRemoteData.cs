using Newtonsoft.Json;

namespace Zarnock.Game.Rewards;

public enum ESessionBoosterTriggerType
{
    EnterMenu = 0,
    LevelFailed = 1,
    /// <summary>The player has done nothing in a level for a while.</summary>
    LevelDowntime = 2,
    /// <summary>The same boosters again, when their time is over. Never in the settings.</summary>
    Reactivate = 3,
}

public sealed class SessionBoosterTriggerData
{
    [JsonProperty("trigger_type")] public ESessionBoosterTriggerType TriggerType { get; set; }
    /// <summary>For <see cref="ESessionBoosterTriggerType.LevelDowntime"/>, the seconds.</summary>
    [JsonProperty("trigger_value")] public int TriggerValue { get; set; }
    [JsonProperty("game_boosters")] public List<string> GameBoostersList { get; set; } = [];
}

public sealed class SessionBoosterRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    /// <summary>Levels of the campaign that must be won.</summary>
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; }
    [JsonProperty("triggers")] public List<SessionBoosterTriggerData>? Triggers { get; set; }
    [JsonProperty("duration_minutes")] public int DurationMinutes { get; set; }
    /// <summary>How often a day boosters that have run out are offered again at once.</summary>
    [JsonProperty("reactivate_count")] public int ReactivateCount { get; set; }
    [JsonProperty("cooldown_minutes")] public int CooldownMinutes { get; set; } = 120;
    /// <summary>Whether the player may refuse.</summary>
    [JsonProperty("has_choice")] public bool HasChoice { get; set; }
}
