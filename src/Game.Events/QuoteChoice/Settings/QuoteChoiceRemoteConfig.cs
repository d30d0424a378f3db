using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("quote_choice_remote_data", typeof(QuoteChoiceRemoteData))]
    public QuoteChoiceRemoteData QuoteChoiceRemoteData = new();

    [RemoteJSONFieldGrowthbook("quote_choice_loader_data", typeof(QuoteChoiceLoaderData))]
    public QuoteChoiceLoaderData LoaderData = new();

    [RemoteJSONFieldGrowthbook("quote_choice_force_finish_data", typeof(QuoteChoiceForceFinishEventData))]
    public QuoteChoiceForceFinishEventData ForceFinishEventData = new();

    [RemoteJSONFieldGrowthbook("quote_choice_interstitial_cooldown_data", typeof(CustomModeInterstitialCooldownData))]
    public CustomModeInterstitialCooldownData? InterstitialCooldownData;
}

/// <summary>The rules of the event. A run keeps those with which it began.</summary>
public sealed class QuoteChoiceRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; }
    [JsonProperty("tutorial_enabled")] public bool IsTutorialEnabled { get; set; }
    [JsonProperty("finger_tutorial_enabled")] public bool IsFingerTutorialEnabled { get; set; }

    /// <summary>How many levels each takes.</summary>
    [JsonProperty("tiers", NullValueHandling = NullValueHandling.Ignore)] public List<int> Tiers { get; set; } = [];

    [JsonProperty("quote_charge_data", NullValueHandling = NullValueHandling.Ignore)]
    public QuoteChoiceChargesData ChargesData { get; set; } = new();

    [JsonProperty("free_reroll_enabled")] public bool IsFreeRerollEnabled { get; set; } = true;
    [JsonProperty("free_reroll_count")] public int FreeRerollCount { get; set; }
    [JsonProperty("rv_reroll_enabled")] public bool IsRvRerollEnabled { get; set; } = true;

    /// <summary>Below zero there is no limit.</summary>
    [JsonProperty("reroll_limit")] public int RvRerollCount { get; set; } = -1;
    [JsonProperty("mood_weight_data")] public QuoteChoiceMoodWeightData? MoodWeightData { get; set; }
    [JsonProperty("length_weight_data")] public QuoteChoiceLengthWeightData? LengthWeightData { get; set; }
}

/// <summary>The ink: how much a player can hold, and how much comes back in how many minutes.</summary>
public sealed class QuoteChoiceChargesData
{
    /// <summary>The screen shows a drop for each.</summary>
    const int MostCharges = 20;

    [JsonProperty("quote_charge_max")] public int QuoteChargeMax { get; set => field = Math.Clamp(value, 0, MostCharges); } = 3;
    [JsonProperty("quote_charge_restore_time")] public int QuoteChargeRestoreTime { get; set; } = 240;
    [JsonProperty("quote_charge_restore_amount")] public int QuoteChargeRestoreAmount { get; set; } = 3;

    /// <summary>A video ends the wait.</summary>
    [JsonProperty("quote_charge_skip_available")] public bool QuoteChargeSkipAvailable { get; set; } = true;
}

public sealed class QuoteChoiceLoaderData
{
    [JsonProperty("levels_url")] public string LevelsUrl { get; set; } = "";
    [JsonProperty("catalog_id")] public string CatalogId { get; set; } = "";
    [JsonProperty("catalog_label")] public string CatalogLabel { get; set; } = "";
}

/// <summary>Ends the event for those who are in it: with its last panel, or without a word.</summary>
public sealed class QuoteChoiceForceFinishEventData
{
    [JsonProperty("force_finish")] public bool ForceFinish { get; set; }
    [JsonProperty("quiet_finish")] public bool QuietFinish { get; set; }
}
