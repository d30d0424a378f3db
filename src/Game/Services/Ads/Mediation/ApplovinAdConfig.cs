using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class ApplovinAdConfig : AbstractAdConfig
{
    public ApplovinAdUnitKeys Keys { get; set; } = new();
    [field: RemoteBoolFieldGrowthbook("ads_banner_adaptive_enabled")] public bool AdaptiveBannersEnabled { get; set; } = true;

    /// <summary>The network is not started for players in China.</summary>
    public bool IsChineseDisabled { get; set; } = true;
    public bool VerboseLogging { get; set; }

    /// <summary>In seconds. It counts only from 10 to 120.</summary>
    [field: RemoteIntFieldGrowthbook("banner_refresh_rate")] public int BannerRefreshRate { get; set; }
    [field: RemoteBoolField("app_open_ads_enabled")] public bool OpenAppAdsEnabled { get; set; } = true;
    public bool SendAdReviewMaxEvent { get; set; }

    /// <summary>Tell the network at its start which units will be asked for.</summary>
    [field: RemoteBoolFieldGrowthbook("max_ad_use_selective_init")] public bool UseSelectiveInitialization { get; set; }
    public bool DisableApplovinLogsInRelease { get; set; } = true;

    /// <summary>All have to hold for a player who comes back to see one. The installers fill it.</summary>
    public List<AbstractAppOpenCondition> AppOpenAdsConditions { get; } = [];

    public void SetKeys(string json) => Keys = JsonConvert.DeserializeObject<ApplovinAdUnitKeys>(json, RemoteField.JsonSettings) ?? Keys;
}

/// <summary>How the network knows the game, and each kind of its advertisements.</summary>
public sealed record ApplovinAdUnitKeys
{
    [JsonProperty("m_maxSdkKey")] public string MaxSdkKey { get; init; } = "";
    [JsonProperty("m_bannerAdUnitId")] public CrossPlatformKey BannerAdUnitId { get; init; } = new();
    [JsonProperty("m_interstitialAdUnitId")] public CrossPlatformKey InterstitialAdUnitId { get; init; } = new();
    [JsonProperty("m_rewardedlAdUnitId")] public CrossPlatformKey RewardedlAdUnitId { get; init; } = new();
    [JsonProperty("m_appOpenAdsId")] public CrossPlatformKey AppOpenAdsId { get; init; } = new();
}
