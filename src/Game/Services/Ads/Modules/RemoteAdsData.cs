using Newtonsoft.Json;

namespace Zarnock.Game.Services;

/// <summary>The moments at which interstitials may come, each with its wait.</summary>
public class CustomModeInterstitialCooldownData
{
    [JsonProperty("interstitial_cooldown_list")] public List<InterstitialAdCooldownData> InterstitialAdCooldownDataList = [];
    [JsonProperty("in_level_interstitial_cooldown_list")] public List<InLevelInterstitialAdCooldownData> InLevelInterstitialAdCooldownDataList = [];
}

/// <summary>Those of the whole game, and the limits for all of them.</summary>
public sealed class RemoteAdsData : CustomModeInterstitialCooldownData
{
    /// <summary>There is none until this level of the campaign is won.</summary>
    [JsonProperty("interstitial_start_level")] public int InterstitialStartLevel;

    /// <summary>Nor before so many seconds of play.</summary>
    [JsonProperty("interstitial_start_time")] public int InterstitialStartTime;

    /// <summary>Negative for no limit.</summary>
    [JsonProperty("interstitial_limit_day")] public int InterstitialLimitDay;
    [JsonProperty("interstitial_limit_session")] public int InterstitialLimitSession;

    /// <summary>The wait between any two.</summary>
    [JsonProperty("global_interstitial_ad_cooldown")] public GlobalInterstitialAdCooldownData? GlobalInterstitialAdCooldownData;

    /// <summary>The wait after a video that the player chose to watch.</summary>
    [JsonProperty("rewarded_interstitial_ad_cooldown")] public BaseAdCooldownData? RewardedAdCooldownData;

    /// <summary>The wait after a booster, for those inside of levels.</summary>
    [JsonProperty("interstitial_in_level_hint_cooldown")] public BaseAdCooldownData? InterstitialInLevelHintCooldownData;
}

public class BaseAdCooldownData
{
    [JsonProperty("id")] public string Id = "";

    /// <summary>In seconds.</summary>
    [JsonProperty("cooldown")] public float Cooldown;
}

public sealed class GlobalInterstitialAdCooldownData : BaseAdCooldownData
{
    /// <summary>It begins with each start of the game.</summary>
    [JsonProperty("is_first_session_ad_cooldown_active")] public bool IsFirstSessionAdCooldownActive;

    /// <summary>It begins whenever the player comes back to the game.</summary>
    [JsonProperty("is_background_ad_cooldown_active")] public bool IsBackgroundAdCooldownActive;
}
