using System.Globalization;
using Newtonsoft.Json;
using Zarnock.Game.Meta;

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

public class InterstitialAdCooldownData : BaseAdCooldownData
{
    [JsonProperty("enabled")] public bool IsEnabled = true;

    /// <summary>Not until this level of the campaign is won.</summary>
    [JsonProperty("available_level")] public int AvailableLevel;
    [JsonProperty("behaviour")] public EInterstitialBehaviour Behaviour;
    [JsonProperty("trigger")] public InterstitialTriggerData? TriggerData;

    /// <summary>It waits for the global cooldown, and begins it; else it knows only its own.</summary>
    [JsonIgnore] public virtual bool SharesGlobalCooldown => true;
}

public sealed class InLevelInterstitialAdCooldownData : InterstitialAdCooldownData
{
    [JsonProperty("enabled_interstitial_ad_cooldown")] public bool EnabledInterstitialAdCooldown;

    /// <summary>Between these shares of a stage, both included.</summary>
    [JsonProperty("level_progress_start")] public float LevelProgressStart = 0.2f;
    [JsonProperty("level_progress_end")] public float LevelProgressEnd = 0.8f;

    public override bool SharesGlobalCooldown => EnabledInterstitialAdCooldown;
}

public sealed record InterstitialTriggerData
{
    [JsonProperty("show_placement")] public EInterstitialShowPlacement ShowPlacement { get; init; }

    /// <summary>None stands for every mode.</summary>
    [JsonProperty("level_mode")] public ELevelMode LevelMode { get; init; } = ELevelMode.None;
}

/// <summary>Other waits for players whose first interstitial earned a certain amount.</summary>
public sealed class CPMSegmentationData
{
    [JsonProperty("id")] public string Id = "";
    [JsonProperty("cmp_from")] public string CPMFrom = "";
    [JsonProperty("cmp_to")] public string CPMTo = "";
    [JsonProperty("global_interstitial_ad_cooldown")] public GlobalInterstitialAdCooldownData? GlobalInterstitialAdCooldownData;
    [JsonProperty("in_level_interstitial_cooldown_list")] public List<InLevelInterstitialAdCooldownData> InLevelInterstitialAdCooldownDataList = [];

    /// <summary>The upper bound belongs to it, the lower doesn't. One that is no number is 0.</summary>
    public bool Holds(decimal eCpm) => eCpm > Parse(CPMFrom) && eCpm <= Parse(CPMTo);

    static decimal Parse(string text) => decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
