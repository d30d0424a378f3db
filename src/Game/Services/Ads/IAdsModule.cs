namespace Zarnock.Game.Services;

public interface IAdsModule
{
    IInterstitialAdsModule InterstitialAdsModule { get; }
    IRewardedAdsModule RewardedAdsModule { get; }
    IBannerAdsModule BannerAdsModule { get; }
}

public sealed record AdsModule(IInterstitialAdsModule InterstitialAdsModule, IRewardedAdsModule RewardedAdsModule, IBannerAdsModule BannerAdsModule) : IAdsModule;

/// <summary>The strip at the foot of the screen.</summary>
public interface IBannerAdsModule
{
    /// <summary>Names the screen for the banners that follow.</summary>
    void SetBannerPlacement(string placement);
    void DisplayBanner(string? placement = null);
    void HideBanner();
}

/// <summary>An advertisement begins or has ended.</summary>
public sealed record AdsShowStatusChangedSignal(bool IsAdsShowing);
