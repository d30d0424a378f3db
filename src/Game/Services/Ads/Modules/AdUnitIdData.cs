/*
 * Carries the ad unit ids from remote settings, an optional pair of Android and iOS keys for each
 * kind of advertisement, and can put them all into one line of text.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Services;

public sealed class AdUnitIdData
{
    [JsonProperty("banners")] public CrossPlatformKey? BannerAdUnitId;
    [JsonProperty("inters")] public CrossPlatformKey? InterstitialAdUnitId;
    [JsonProperty("rewarded")] public CrossPlatformKey? RewardedlAdUnitId;
    [JsonProperty("app_open")] public CrossPlatformKey? AppOpenAdsId;

    public override string ToString() =>
        $"banner {Describe(BannerAdUnitId)}, inters {Describe(InterstitialAdUnitId)}, rewarded {Describe(RewardedlAdUnitId)}, app open {Describe(AppOpenAdsId)}";

    /// <summary>
    /// A missing pair leaves both places blank instead of throwing.
    /// </summary>
    static string Describe(CrossPlatformKey? key) => $"android {key?.AndroidKey}, ios {key?.IosKey}";
}
