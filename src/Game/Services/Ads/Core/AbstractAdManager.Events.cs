/*
 * Turns what the network tells into callbacks for the waiting caller, events for listeners and
 * analytics reports. A video's reward is remembered until it closes, while a closed interstitial
 * counts as a success straight away. Closing goes through End, which starts the cooldown, and
 * failing goes through Fail, which doesn't.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Services;

// What the network tells. A caller that throws keeps neither the gate closed nor the next advertisement from being loaded.
public abstract partial class AbstractAdManager
{
    /// <summary>
    /// Created at first use, because a field initializer can't refer to LoadInterstitial or Life.
    /// </summary>
    protected AdReload InterstitialReload => field ??= new(LoadInterstitial, Life);
    protected AdReload RewardedReload => field ??= new(LoadRewardVideo, Life);

    protected void RewardedVideoAvailabilityChangedEvent(bool isAvailable) => EventRewardedVideoAvailabilityChanged?.Invoke(isAvailable);
    protected void RewardedVideoAdOpenedEvent() => EventRewardedVideoAdStarted?.Invoke();
    protected void RewardedVideoAdClickedEvent() => EventRewardedVideoAdClicked?.Invoke();

    /// <summary>It has to come before the video is closed, or the video counts as left early.</summary>
    protected void RewardedVideoAdRewardedEvent(string networkName)
    {
        // The network may repeat the reward, but the caller gets it once for each video. ShowVideo
        // clears the flag for the next.
        if (m_rewardedVideoAdRewarded) return;
        m_rewardedVideoAdRewarded = true;
        Report("ad_rewarded_show", Placement, DynamicSelection, ("dynamic_format", 0), ("network_name", networkName));
        // The callbacks stay in the field, because Closed is still to be called.
        Log.Try(m_rewarded.Success);
        EventRewardedVideoAdRewarded?.Invoke();
    }

    protected void RewardedVideoAdClosedEvent()
    {
        // Both are read before any callback runs, because Closed may show another video, which
        // fills the field and clears the flag.
        var (callbacks, isRewarded) = (Callbacks.Take(ref m_rewarded), m_rewardedVideoAdRewarded);
        if (AdsConfig.ResetIntersAfterRewardVideo) ClearCooldowns(AdType.Inter);
        // Has to precede the callbacks: if one of them shows the next advertisement, Begin
        // replaces the cooldown and the pause flag that End works on.
        End();
        Log.Try(callbacks.Closed);
        EventRewardedVideoAdClosed?.Invoke();
        // A video left early goes on to Canceled, after Closed.
        if (isRewarded) return;
        Report("ad_rewarded_cancel", Placement);
        Log.Try(callbacks.Canceled);
        EventRewardedVideoAdCanceled?.Invoke();
    }

    protected void RewardedVideoAdShowFailedEvent(string errorCode, string networkName)
    {
        Report("ad_rewarded_fail", Placement, DynamicSelection, ("fail_reason", errorCode), ("network_name", networkName));
        Fail(ref m_rewarded, errorCode);
        EventRewardedVideoAdShowFailed?.Invoke();
    }

    protected void InterstitialAdClickedEvent() => EventInterstitialAdClicked?.Invoke();
    protected void InterstitialAdRevenuePaidEvent() => EventInterstitialAdRewarded?.Invoke();
    protected void InterstitialAdReadyEvent() => InterstitialReload.Reset();

    protected void InterstitialAdClosedEvent(string networkName)
    {
        End();
        // When the interstitial replaced a video, this grants the reward, as no reward event comes
        // for it. An ordinary one has no Success, so only Closed is called.
        Callbacks.Take(ref m_interstitial).Succeed();
        if (SendRvAnalyticsForNextInterstitial) Report("ad_rewarded_show", Placement, DynamicSelection, ("dynamic_format", 1), ("network_name", networkName));
        else Report("ad_interstitial_show", Placement, ("network_name", networkName));
        EventInterstitialAdClosed?.Invoke();
        LoadInterstitial();
    }

    protected void InterstitialAdShowFailedEvent(string errorCode, string networkName)
    {
        Report("ad_interstitial_fail", Placement, ("fail_reason", errorCode), ("network_name", networkName));
        EventInterstitialAdShowFailed?.Invoke();
        Fail(ref m_interstitial, errorCode);
        LoadInterstitial();
    }

    /// <param name="backOff">Wait twice as long each time, instead of as long as the settings say.</param>
    protected void InterstitialAdLoadFailedEvent(bool backOff)
    {
        EventInterstitialAdLoadFailed?.Invoke();
        // With the default settings a failure below 100 attempts asks for a retry in 5 seconds,
        // and from 100 on it is only logged.
        if (InterstitialReload.Attempts >= AdsConfig.IntersitialReloadMaxAttempts) Logger.Log("Max interstitial reload attempts reached");
        else InterstitialReload.Retry(backOff ? null : AdsConfig.InterstitialReloadTimeoutSec);
    }

    protected void BannerAdClickedEvent() => EventBannerAdClicked?.Invoke();

    protected void BannerAdLoadedEvent()
    {
        IsBannerLoaded = true;
        EventBannerLoaded?.Invoke();
    }

    protected void OpenAdsHiddenEvent()
    {
        End();
        Log.Try(Callbacks.Take(ref m_appOpen).Closed);
    }

    protected void OpenAdsDisplayFailedEvent(string errorCode) => Fail(ref m_appOpen, errorCode);

    void End()
    {
        // Null as long as no advertisement has begun.
        m_currentCooldown?.StartCooldown();
        m_ignoresPause = false;
    }

    /// <summary>
    /// Calls Error alone, not Closed. For a video, or an interstitial in its place, Error also
    /// opens the gate, since BehindGate has put that in front.
    /// </summary>
    void Fail(ref Callbacks waiting, string errorCode)
    {
        m_ignoresPause = false;
        if (Callbacks.Take(ref waiting).Error is { } error) Log.Try(() => error(errorCode));
    }
}
