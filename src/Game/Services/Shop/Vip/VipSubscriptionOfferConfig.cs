using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class VipSubscriptionOfferConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("vip_subscription_offer_remote_data", typeof(VipSubscriptionOfferRemoteData))]
    public VipSubscriptionOfferRemoteData RemoteData { get; set; } = new();

    /// <summary>The moments at which the offer may queue with others.</summary>
    public List<PopupTriggerType> TriggerTypes { get; set; } = [PopupTriggerType.UpdateStack];
}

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

public enum EVipSubscriptionOfferTriggerType
{
    LevelProgressPass = 0,
    MadeMistake = 1,
    LevelTimeSpent = 2,
    InterstitialShowed = 3,
}

public sealed class VipSubscriptionOfferTriggerData
{
    /// <summary>As it is written, so that one of a newer version spoils no other.</summary>
    [JsonProperty("type")] public string TypeName = "";
    [JsonProperty("count")] public int Count = -1;
    [JsonProperty("count_from")] public int CountFrom = -1;
    [JsonProperty("count_to")] public int CountTo = -1;

    [JsonIgnore] public EVipSubscriptionOfferTriggerType? TriggerType => Enum.TryParse<EVipSubscriptionOfferTriggerType>(TypeName, ignoreCase: true, out var type) ? type : null;

    /// <summary>An exact count wins over the range, whose negative ends are open.</summary>
    public bool CheckCondition(int count) => Count != -1 ? count == Count : count >= CountFrom && (CountTo < 0 || count <= CountTo);
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class VipSubscriptionOfferStorage
{
    [HappenedAt, MemoryPackOrder(0)] public int LastShowedTimestamp { get; set; } = -1;
    [HappenedAt, MemoryPackOrder(1)] public int LastReceiveRewardTimestamp { get; set; } = -1;
    [MemoryPackOrder(2)] public bool IsSubscriptiobBought { get; set; }

    /// <summary>When the pass runs out.</summary>
    [DueAt, MemoryPackOrder(3)] public int TimeToEnableAdsTimestamp { get; set; } = -1;

    public bool IsActive(int timestamp) => IsSubscriptiobBought && timestamp < TimeToEnableAdsTimestamp;
}

[StoredAs("Zarnock.Shop.VipSubscriptionOfferStorageModel")]
public sealed class VipSubscriptionOfferStorageModel : BinaryDataModel<VipSubscriptionOfferStorage>, IAutoBindDataModel, IAutoLoadDataModel;
