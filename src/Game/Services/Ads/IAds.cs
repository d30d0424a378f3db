using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public enum AdType
{
    Inter = 0,
    Reward = 1,
    AppOpen = 2,
}

/// <param name="adType">What was shown in the end.</param>
public delegate void MostProfitableAdFinishedDelegate(AdType adType);

/// <summary>
/// Shows advertisements, and keeps time between them. The game's screens ask <see cref="IAdsModule"/>, which knows when one is fitting. Where no
/// cooldown is named, the only one of that kind is meant.
/// </summary>
public interface IAds
{
    /// <summary>The error of an advertisement for which the network was not even asked.</summary>
    const string Refused = "-1";

    event Action<bool>? EventRewardedVideoAvailabilityChanged;
    event Action? EventRewardedVideoAdShowFailed, EventRewardedVideoAdRequested, EventRewardedVideoAdStarted, EventRewardedVideoAdRewarded,
        EventRewardedVideoAdClicked, EventRewardedVideoAdCanceled, EventRewardedVideoAdClosed;
    event Action? EventInterstitialAdRequested, EventInterstitialAdClicked, EventInterstitialAdClosed, EventInterstitialAdShowFailed;

    /// <summary>An interstitial was paid for.</summary>
    event Action? EventInterstitialAdRewarded;
    event Action? EventBannerAdClicked, EventBannerLoaded;

    /// <summary>For testers: videos count as watched at once.</summary>
    bool IsSkipRewardedVideo { get; set; }
    bool IsSkipInterstitial { get; set; }
    bool IsRewardedVideoAvailable { get; }
    bool IsInterstitialAvailable { get; }
    bool IsBannerLoaded { get; set; }

    /// <summary>Where on the screen the banner is.</summary>
    Rect BannerLayout { get; }

    /// <summary>A watched video tells its success and then that it is closed; one that was left early is closed and then cancelled.</summary>
    void TryShowRewardedVideo(Action? onClosed = null, Action? onFinishedSuccess = null, Action? onCanceled = null, Action<string>? onError = null,
        string? placement = null, string? cooldownId = null);

    /// <summary>The same, or an interstitial in its place if that earns more.</summary>
    void TryShowMostProfitableVideo(MostProfitableAdFinishedDelegate? closedCommonAction, MostProfitableAdFinishedDelegate? finishedSuccessAction,
        MostProfitableAdFinishedDelegate? canceledAction, Action<string>? errorAction, string? placement = null, string? cooldownId = null);

    /// <summary>False when none is shown; the callbacks may then stay uncalled.</summary>
    bool ShowInterstitial(Action? onClosed = null, Action<string>? onError = null, string? placement = null, string? cooldownId = null);

    /// <summary>For a player who comes back to the game.</summary>
    void ShowAppOpenAds(Action? onClosed = null, Action<string>? onError = null, string? placement = null, string? cooldownId = null);

    /// <summary>A banner that is not loaded yet is only loaded: ask again at <see cref="EventBannerLoaded"/>.</summary>
    Task<bool> DisplayBanner();
    void SetBannerPlacement(string placement);
    void HideBanner();

    /// <summary>Adds a wait that is over until it is begun, unless there is one of its id.</summary>
    void AddCooldown(AbstractAdCooldownConfig config);

    /// <summary>The wait begins anew.</summary>
    void ClearCooldown(string cooldownId);
    void ClearCooldowns(AdType adType);

    /// <summary>The wait is over.</summary>
    void StopCooldown(string cooldownId);
    void StopCooldowns(AdType adType);
    bool IsCooldownCompleted(string cooldownId);

    /// <summary>The player has decided about sharing data with advertisers.</summary>
    void OnShareAdsDataValueSet(AnalyticsStatus status);
}
