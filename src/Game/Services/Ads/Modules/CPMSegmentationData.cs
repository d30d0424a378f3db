using System.Globalization;
using Newtonsoft.Json;

namespace Zarnock.Game.Services;

public sealed class InLevelInterstitialAdCooldownData : InterstitialAdCooldownData
{
    [JsonProperty("enabled_interstitial_ad_cooldown")] public bool EnabledInterstitialAdCooldown;

    /// <summary>Between these shares of a stage, both included.</summary>
    [JsonProperty("level_progress_start")] public float LevelProgressStart = 0.2f;
    [JsonProperty("level_progress_end")] public float LevelProgressEnd = 0.8f;

    public override bool SharesGlobalCooldown => EnabledInterstitialAdCooldown;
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
