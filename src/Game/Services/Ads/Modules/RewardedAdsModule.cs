using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Services;

/// <summary>Shows the videos that the player asks for. Where there are no advertisements, or no more of them, the player has what they are watched for at once.</summary>
sealed class RewardedAdsModule(IAds ads, IMediationSdk sdk, IAdsAllowedChecker adsAllowedChecker, AdsConfig adsConfig, AdModuleDataProvider dataProvider,
    NoAdsProvider noAdsProvider, SignalBus signalBus, GameTime time) : IRewardedAdsModule
{
    /// <summary>Free help leaves its button where it was. The second half of a double click must not spend the next.</summary>
    const double DoubleClickTime = 0.4;

    double m_lastFailTime = double.NegativeInfinity, m_lastFreeHelpTime = double.NegativeInfinity;

    public void TryShowRewardedVideo(string placement, string cooldownId, Action? onFinishedSuccess, Action? onClosed = null, Action? onCanceled = null,
        Action<string>? onError = null, ERewardedShowPlacement rewardedShowPlacement = ERewardedShowPlacement.None)
    {
        if (time.RealNow - m_lastFreeHelpTime < DoubleClickTime)
        {
            onCanceled?.Invoke();
        }
        else if (!adsAllowedChecker.AreAdsAllowed || noAdsProvider.TrySpendFreeHelp())
        {
            if (adsAllowedChecker.AreAdsAllowed)
            {
                m_lastFreeHelpTime = time.RealNow;
                // Who has bought the notices off earns as much by what they are watched for.
                signalBus.Fire(new RewardedAdWatchedSignal(rewardedShowPlacement));
            }
            onFinishedSuccess?.Invoke();
            onClosed?.Invoke();
        }
        else if (!sdk.IsInitialized)
        {
            onError?.Invoke(" Sdk not initialised");
            onClosed?.Invoke();
        }
        else if (time.RealNow - m_lastFailTime < adsConfig.FailShowRVTimeout)
        {
            onCanceled?.Invoke();
        }
        else
        {
            signalBus.Fire(new AdsShowStatusChangedSignal(true));
            ads.TryShowMostProfitableVideo(OnClosed, OnWatched, _ => onCanceled?.Invoke(), OnError, placement, cooldownId == "" ? null : cooldownId);
        }

        void OnWatched(AdType shown)
        {
            if (dataProvider.GetRewardedAdCooldownData() is { } cooldown) ads.ClearCooldown(cooldown.Id);
            signalBus.Fire(new RewardedAdWatchedSignal(rewardedShowPlacement));
            onFinishedSuccess?.Invoke();
        }

        void OnClosed(AdType shown)
        {
            signalBus.Fire(new AdsShowStatusChangedSignal(false));
            onClosed?.Invoke();
        }

        void OnError(string error)
        {
            // Who presses again right after a video is refused, and may press once more.
            if (error != IAds.Refused) m_lastFailTime = time.RealNow;
            signalBus.Fire(new AdsShowStatusChangedSignal(false));
            onError?.Invoke(error);
        }
    }
}
