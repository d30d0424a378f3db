using Newtonsoft.Json;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

/// <summary>A pass for some days without advertisements, with hints on each of them.</summary>
public sealed class VipSubscriptionOfferRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled;

    /// <summary>So many levels of the campaign have to be won first.</summary>
    [JsonProperty("level_to_available")] public int LevelToAvailable = 4;

    /// <summary>The least time between two offers.</summary>
    [JsonProperty("show_delay")] public int ShowDelaySeconds;
    [JsonProperty("days_duration")] public int DaysDuration;

    /// <summary>Without it there is no offer.</summary>
    [JsonProperty("product_data")] public VipSubscriptionProductData? ProductData;
    [JsonProperty("show_in_level_triggers")] public List<VipSubscriptionOfferTriggerData>? Triggers;

    /// <summary>Each day's gift.</summary>
    [JsonProperty("reward_hint_count")] public int RewardHintCount;

    /// <summary>A term with a place for the days.</summary>
    [JsonProperty("description_localize_key")] public string? DescriptionKey;
    [JsonProperty("show_priority")] public int PopupPriority;
    [JsonProperty("level_mode_settings")] public List<VipSubscriptionOfferLevelModeSettings> LevelModeSettings = [];
}

public sealed class VipSubscriptionProductData : RemoteProductData;

/// <summary>The levels of a mode that the offer may interrupt. Only their ids decide.</summary>
public sealed class VipSubscriptionOfferLevelModeSettings
{
    [JsonProperty("level_mode")] public ELevelMode LevelMode;
    [JsonProperty("levels_id")] public List<string> IncludedLevelsIdList = [];
    [JsonProperty("levels_number")] public List<int> IncludedLevelsNumberList = [];
    [JsonProperty("repeat_level_number")] public int RepeatLevelNumber = -1;
}
