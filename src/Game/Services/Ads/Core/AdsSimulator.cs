/*
 * Plays rewarded videos without an advertising network: a request passes the gate, waits a moment
 * and ends as the configured case says. TryShowRewardedVideo decides whether to play; Play marks
 * the gate as busy, waits, frees it and then reports through events and callbacks. AdsStateChecker
 * asks the registered IAds whether a video is available, so with this object registered the
 * NoInternet case is refused at the gate. Interstitials, banners, app open advertisements and
 * cooldowns get fixed answers or do nothing.
 */
using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class AdsSimulationConfig
{
    public enum AdsRewardCase
    {
        /// <summary>
        /// Refuses the request through onError even when the gate would let it pass.
        /// </summary>
        None = 0,
        RewardWatched = 1,
        RewardCanceled = 2,
        CloseReward = 3,
        NoInternet = 4,
    }

    public AdsRewardCase RewardCase { get; set; } = AdsRewardCase.RewardWatched;

    /// <summary>In seconds.</summary>
    public float DelayToEndAds { get; set; } = 0.3f;
}

/// <summary>Stands in where no network is installed: a video is a moment's wait that ends as the settings say, and there is nothing else.</summary>
public sealed class AdsSimulator(AdsSimulationConfig config, IAdsStateChecker gate) : IAds
{
    public event Action<bool>? EventRewardedVideoAvailabilityChanged;
    public event Action? EventRewardedVideoAdRequested, EventRewardedVideoAdStarted, EventRewardedVideoAdRewarded, EventRewardedVideoAdCanceled, EventRewardedVideoAdClosed;

#pragma warning disable CS0067 // None of these ever happens here.
    public event Action? EventRewardedVideoAdShowFailed, EventRewardedVideoAdClicked, EventBannerAdClicked, EventBannerLoaded;
    public event Action? EventInterstitialAdRequested, EventInterstitialAdClicked, EventInterstitialAdClosed, EventInterstitialAdShowFailed, EventInterstitialAdRewarded;
#pragma warning restore CS0067

    public bool IsSkipRewardedVideo { get; set; }
    public bool IsSkipInterstitial { get; set; }
    public bool IsBannerLoaded { get; set; }
    public bool IsRewardedVideoAvailable => config.RewardCase != AdsSimulationConfig.AdsRewardCase.NoInternet;
    public bool IsInterstitialAvailable => true;
    public Rect BannerLayout => default;

    public void TryShowRewardedVideo(Action? onClosed = null, Action? onFinishedSuccess = null, Action? onCanceled = null, Action<string>? onError = null,
        string? placement = null, string? cooldownId = null)
    {
        if (gate.IsAdsAvailable(placement) && config.RewardCase != AdsSimulationConfig.AdsRewardCase.None) Play(onClosed, onFinishedSuccess, onCanceled).Forget();
        else onError?.Invoke(IAds.Refused);
    }

    /// <summary>
    /// A rewarded video is what plays here whatever was predicted, so the callbacks are told
    /// AdType.Reward.
    /// </summary>
    public void TryShowMostProfitableVideo(MostProfitableAdFinishedDelegate? closedCommonAction, MostProfitableAdFinishedDelegate? finishedSuccessAction,
        MostProfitableAdFinishedDelegate? canceledAction, Action<string>? errorAction, string? placement = null, string? cooldownId = null) => TryShowRewardedVideo(
        () => closedCommonAction?.Invoke(AdType.Reward), () => finishedSuccessAction?.Invoke(AdType.Reward), () => canceledAction?.Invoke(AdType.Reward), errorAction, placement);

    public bool ShowInterstitial(Action? onClosed = null, Action<string>? onError = null, string? placement = null, string? cooldownId = null)
    {
        // Closes at once, within the call, so a caller that goes on from onClosed isn't held up;
        // false tells it that nothing was shown.
        onClosed?.Invoke();
        return false;
    }

    public Task<bool> DisplayBanner() => Task.FromResult(false);
    public bool IsCooldownCompleted(string cooldownId) => false;
    public void ShowAppOpenAds(Action? onClosed = null, Action<string>? onError = null, string? placement = null, string? cooldownId = null) { }
    public void SetBannerPlacement(string placement) { }
    public void HideBanner() { }
    public void AddCooldown(AbstractAdCooldownConfig config) { }
    public void ClearCooldown(string cooldownId) { }
    public void ClearCooldowns(AdType adType) { }
    public void StopCooldown(string cooldownId) { }
    public void StopCooldowns(AdType adType) { }
    public void OnShareAdsDataValueSet(AnalyticsStatus status) { }

    async Task Play(Action? onClosed, Action? onFinishedSuccess, Action? onCanceled)
    {
        // Read before the wait, so changing the setting while a video runs affects the next one
        // and not this one.
        var end = config.RewardCase;
        // Set before the first await, hence before TryShowRewardedVideo returns: a second request
        // in the same frame already finds the gate busy.
        gate.IsUnderShowing = true;
        EventRewardedVideoAvailabilityChanged?.Invoke(true);
        EventRewardedVideoAdRequested?.Invoke();
        EventRewardedVideoAdStarted?.Invoke();
        await Wait.UnscaledSeconds(config.DelayToEndAds);
        // Frees the gate before anyone is told. A callback that asks for another video at once is
        // then held back by the gate's pause, not by a video that still counts as showing.
        gate.RewardVideoCallback();
        // A watched video calls onFinishedSuccess but not onClosed, and its events come before the
        // callback. In the other endings the callback comes first.
        if (end == AdsSimulationConfig.AdsRewardCase.RewardWatched)
        {
            EventRewardedVideoAdRewarded?.Invoke();
            EventRewardedVideoAdClosed?.Invoke();
            onFinishedSuccess?.Invoke();
            return;
        }
        (end == AdsSimulationConfig.AdsRewardCase.CloseReward ? onClosed : onCanceled)?.Invoke();
        EventRewardedVideoAdClosed?.Invoke();
        EventRewardedVideoAdCanceled?.Invoke();
    }
}
