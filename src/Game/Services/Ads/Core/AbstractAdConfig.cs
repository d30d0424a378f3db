using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public enum BannerPosition
{
    Top = 1,
    Bottom = 2,
}

/// <summary>The settings that every network of advertisements has.</summary>
public abstract class AbstractAdConfig : RemoteConfig
{
    [field: RemoteBoolField("reset_inters_cooldown_after_reward_video")] public bool ResetIntersAfterRewardVideo { get; set; } = true;
    [field: RemoteFloatField("ads_inter_load_timeout")] public float AdsInterLoadTimeout { get; set; } = 10;
    [field: RemoteFloatField("ads_banner_load_timeout")] public float AdsBannerLoadTimeout { get; set; } = 10;

    /// <summary>Report each wish for an interstitial, also those that come to nothing.</summary>
    [field: RemoteBoolField("enabled_inter_needed_event")] public bool EnabledInterNeededEvent { get; set; }
    [field: RemoteIntField("interstitial_reload_timeout")] public int InterstitialReloadTimeoutSec { get; set; } = 5;
    [field: RemoteIntField("interstitial_reload_max_attempts")] public int IntersitialReloadMaxAttempts { get; set; } = 100;
    [field: RemoteBoolField("enable_banner_on_start")] public bool EnableBannerOnStart { get; set; }
    [field: RemoteEnumField("banner_position", typeof(BannerPosition))] public BannerPosition BannerPosition { get; set; } = BannerPosition.Bottom;

    /// <summary>An interstitial may stand in for a video that would earn less.</summary>
    [field: RemoteBoolFieldGrowthbook("enable_show_inter_instead_reward")] public bool EnableShowInterInsteadReward { get; set; }

    /// <summary>What every so many impressions have earned is reported.</summary>
    [field: RemoteIntListFieldGrowthbook("max_ad_N_impressions_with_banner_values")] public List<int> MaxAdNImpressionsWithBannerValues { get; set; } = [];

    /// <summary>Each time that so many dollars have come together, it is reported.</summary>
    public List<float> MaxAdRevenueNAllAdTypes { get; set; } = [];

    /// <summary>The impressions of an installation at which what was earned is reported.</summary>
    [field: RemoteIntListFieldGrowthbook("max_ad_N_first_impressions_values")] public List<int> MaxAdNFirstImpressions { get; set; } = [];
    [field: RemoteIntListFieldGrowthbook("max_ad_N_first_impressions_with_banner_values")] public List<int> MaxAdNFirstImpressionsWithBanner { get; set; } = [];

    public bool SendAdImpressionRoasValueIOS { get; set; } = true;
    public bool SendAdImpressionRoasValueAndroid { get; set; } = true;
    public bool SendAdImpressionRoasValueForBanners { get; set; }
    [field: RemoteIntFieldGrowthbook("ad_impression_roas_value_cache_count")] public int AdImpressionRoasValueCacheCount { get; set; } = 20;

    /// <summary>The waits that are known from the start. The installer fills it.</summary>
    public List<AbstractAdCooldownConfig> CooldownConfigs { get; } = [];

    public bool SendAdImpressionRoasValueCurrentPlatform =>
        Device.Current.Platform == PlatformKind.Android ? SendAdImpressionRoasValueAndroid : SendAdImpressionRoasValueIOS;
}
