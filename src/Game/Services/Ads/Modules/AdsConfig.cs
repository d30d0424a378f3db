using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

/// <summary>When the game lets advertisements come.</summary>
public sealed class AdsConfig : RemoteConfig
{
    /// <summary>The banner comes with this level or after so many seconds of play, whichever is first. A negative one doesn't count.</summary>
    [RemoteIntFieldGrowthbook("banner_start_level_number")] public int BannerStartLevelNumber = 2;
    [RemoteIntFieldGrowthbook("banner_start_time")] public int BannesStartTime = 100;

    /// <summary>For so many seconds after a video has failed, no other is tried.</summary>
    [RemoteIntFieldGrowthbook("fail_show_rv_timeout")] public int FailShowRVTimeout = 3;

    /// <summary>Without it there are no interstitials.</summary>
    [RemoteJSONFieldGrowthbook("interstitial_data_version2", typeof(RemoteAdsData))] public RemoteAdsData? RemoteAdsData;
    [RemoteBoolFieldGrowthbook("enable_in_level_interstitial_on_complex_level")] public bool EnableInLevelInterstitialOnComplexLevel;

    [RemoteJSONFieldGrowthbook("enable_in_level_interstitial_on_complex_level_data_list", typeof(List<InLevelInterstitialOnComplexLevelData>))]
    public List<InLevelInterstitialOnComplexLevelData> InLevelInterstitialOnComplexLevelDataList = [];

    [RemoteBoolFieldGrowthbook("cpm_enabled")] public bool CPMSegmentationEnabled = true;
    [RemoteJSONFieldGrowthbook("cpm_segmentation", typeof(List<CPMSegmentationData>))] public List<CPMSegmentationData> CpmSegmentationData = [];
    [RemoteBoolFieldGrowthbook("ad_unit_id_enabled")] public bool AdUnitIdEnabled = true;
    [RemoteJSONFieldGrowthbook("ad_unit_id_data", typeof(AdUnitIdData))] public AdUnitIdData? AdUnitIdData;

    /// <summary>The units that remote settings may name; empty for any.</summary>
    public List<string> AdUnitInterstitialKeys = [], AdUnitRewardedKeys = [], AdUnitBannerKeys = [], AdUnitOpenAppKeys = [];
}

public sealed class InLevelInterstitialOnComplexLevelData
{
    [JsonProperty("level_mode")] public ELevelMode LevelMode;
    [JsonProperty("in_level_interstitial_enabled")] public bool IsEnabled;
}
