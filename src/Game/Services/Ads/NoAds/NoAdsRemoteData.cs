using Newtonsoft.Json;

namespace Zarnock.Game.Services;

/// <summary>When the popup comes by itself. Levels are those of the campaign.</summary>
public sealed class NoAdsRemoteData
{
    [JsonProperty("enabled")] public bool IsEnabled;
    [JsonProperty("reshow_enabled")] public bool IsReshowEnabled;
    [JsonProperty("levels_to_show_popup")] public int LevelsToShowPopup = 5;
    [JsonProperty("interstitials_count_to_show_popup")] public int InterstitialCountToShowPopup = 5;
    [JsonProperty("levels_to_show_widgets")] public int LevelsToShowWidgets = 5;

    /// <summary>Levels of any mode between two popups.</summary>
    [JsonProperty("reshow_levels_cooldown")] public int ReshowLevelsCooldown;

    /// <summary>The interstitials that it may follow.</summary>
    [JsonProperty("show_popup_interstitial_placements")] public List<EInterstitialShowPlacement> ShowPopupPlacements = [];
    [JsonProperty("no_ads_subscription_data")] public NoAdsTimedRemoteData NoAdsSubscriptionData = new();
}

public sealed class NoAdsTimedRemoteData : RemoteProductData
{
    [JsonProperty("is_infinity")] public bool IsInfinity = true;
    [JsonProperty("disable_ads_days_count")] public int DisableAdsDays = 7;
}
