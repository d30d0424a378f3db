using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Services;

/// <summary>Shows the videos that the player asks for. Where there are no advertisements, or no more of them, the player has what they are watched for at once.</summary>
sealed class RewardedAdsModule(IAds ads, IMediationSdk sdk, IAdsAllowedChecker adsAllowedChecker, AdsConfig adsConfig, AdModuleDataProvider dataProvider,
    NoAdsProvider noAdsProvider, SignalBus signalBus, GameTime time) : IRewardedAdsModule
{
    double m_lastFailTime = double.NegativeInfinity;

    public void TryShowRewardedVideo(string placement, string cooldownId, Action? onFinishedSuccess, Action? onClosed = null, Action? onCanceled = null,
        Action<string>? onError = null, ERewardedShowPlacement rewardedShowPlacement = ERewardedShowPlacement.None)
    {
        if (!adsAllowedChecker.AreAdsAllowed || noAdsProvider.TrySpendFreeHelp())
        {
            // Who has bought the notices off earns as much by what they are watched for.
            if (adsAllowedChecker.AreAdsAllowed) signalBus.Fire(new RewardedAdWatchedSignal(rewardedShowPlacement));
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
