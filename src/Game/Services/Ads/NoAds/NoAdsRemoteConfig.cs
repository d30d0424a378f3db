using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Services;

public sealed class NoAdsRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("no_ads_remote_data", typeof(NoAdsRemoteData))] public NoAdsRemoteData RemoteData { get; set; } = new();

    /// <summary>Where there is no popup, its buttons appear after so many levels of the campaign.</summary>
    [field: RemoteIntField("no_ads_show_level")] public int NoAdsSwitcherShowLevel { get; set; } = 4;

    /// <summary>While one of these lessons is due, the popup doesn't follow the interstitials named below.</summary>
    public List<TutorialHandler> BlockedTutorials { get; } = [];
    public List<EInterstitialShowPlacement> BlockedTutorialsInterstitialsPlacements { get; set; } = [];
}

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

/// <summary>A product that remote settings name.</summary>
public class RemoteProductData
{
    [JsonProperty("android_product_id")] public string AndroidId = "";
    [JsonProperty("ios_product_id")] public string IosId = "";
    [JsonProperty("android_default_price")] public float AndroidDefaultPrice;
    [JsonProperty("ios_default_price")] public float IosDefaultPrice;

    public string GetProductId() => AndroidId;
    public float GetDefaultPrice() => AndroidDefaultPrice;

    /// <summary>As the shop would list it.</summary>
    public InAppProductData ToShopProduct(string id, ProductType type, InAppProductRewardData rewards) => new()
    {
        Id = id, ProductInfo = new() { AndroidId = AndroidId, IosId = IosId, ProductType = type },
        DefaultPriceData = new(AndroidDefaultPrice, IosDefaultPrice), RewardData = rewards,
    };
}

public sealed class NoAdsTimedRemoteData : RemoteProductData
{
    [JsonProperty("is_infinity")] public bool IsInfinity = true;
    [JsonProperty("disable_ads_days_count")] public int DisableAdsDays = 7;
}
