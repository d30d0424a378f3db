/*
 * Gathers the three kinds of advertisement in one object, and supplies modules that show nothing.
 * AdsModule only hands on what its constructor was given. The other modules keep the game going by
 * calling back at once: an interstitial counts as closed, a video as watched.
 */
using Zarnock.Engine;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

public sealed class AdsModule(IInterstitialAdsModule interstitialAdsModule, IRewardedAdsModule rewardedAdsModule, IBannerAdsModule bannerAdsModule) : IAdsModule
{
    public IInterstitialAdsModule InterstitialAdsModule => interstitialAdsModule;
    public IRewardedAdsModule RewardedAdsModule => rewardedAdsModule;
    public IBannerAdsModule BannerAdsModule => bannerAdsModule;
}

[Unfinished("nothing is shown")]
public sealed class InterstitialAdsModule : IInterstitialAdsModule
{
    /// <summary>
    /// Calls back before it returns, so the caller must be ready for onClosed when it makes the
    /// call.
    /// </summary>
    public void ShowInterstitial(EInterstitialShowPlacement showPlacement, ELevelMode levelMode, Action? onClosed) => onClosed?.Invoke();
}

/// <summary>Where there are no videos, the player has what they are watched for.</summary>
[Unfinished("videos")]
public sealed class RewardedAdsModule : IRewardedAdsModule
{
    public void TryShowRewardedVideo(string placement, string cooldownId, Action? onFinishedSuccess, Action? onClosed = null, Action? onCanceled = null,
        Action<string>? onError = null, ERewardedShowPlacement rewardedShowPlacement = ERewardedShowPlacement.None)
    {
        // Success comes before closing, the order AbstractAdManager keeps too. Neither onCanceled
        // nor onError is called.
        onFinishedSuccess?.Invoke();
        onClosed?.Invoke();
    }
}

[Unfinished("nothing is shown")]
public sealed class BannerAdsModule : IBannerAdsModule
{
    public void SetBannerPlacement(string placement) { }
    public void DisplayBanner(string? placement = null) { }
    public void HideBanner() { }
}
