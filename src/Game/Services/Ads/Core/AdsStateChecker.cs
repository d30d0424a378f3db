using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Whether this device sees advertisements at all. Where it doesn't, the player has what videos are watched for without them.</summary>
public interface IAdsAllowedChecker
{
    bool AreAdsAllowed { get; }
}

sealed class DefaultAdsAllowedChecker : IAdsAllowedChecker
{
    public bool AreAdsAllowed => true;
}

/// <summary>The gate before videos: one at a time, and none on the heels of another.</summary>
public interface IAdsStateChecker
{
    bool IsUnderShowing { set; }

    bool IsAdsAvailable(string? placement);

    /// <summary>The video is over.</summary>
    void RewardVideoCallback();
}

public class AdsStateChecker(Container container, GameTime time) : IAdsStateChecker
{
    const double Pause = 0.5;

    public enum CantShowReason
    {
        None = 0,
        UnderShowing = 1,
        NotAvailable = 2,
        Timer = 3,
    }

    public bool IsUnderShowing { get; set; }
    public double LastShowingTime { get; private set; } = -1;

    // Not before it is needed: they are made of this gate.
    IAds Ads => field ??= container.Resolve<IAds>();

    CantShowReason Reason =>
        IsUnderShowing ? CantShowReason.UnderShowing
        : !Ads.IsRewardedVideoAvailable ? CantShowReason.NotAvailable
        : time.RealNow <= LastShowingTime + Pause ? CantShowReason.Timer
        : CantShowReason.None;

    public bool IsAdsAvailable(string? placement)
    {
        if (Reason != CantShowReason.NotAvailable) return Reason == CantShowReason.None;
        (Ads as AbstractAdManager)?.SendRewardedNotReady(placement);
        ShowErrorNotAvailable();
        return false;
    }

    public void RewardVideoCallback() => (IsUnderShowing, LastShowingTime) = (false, time.RealNow);

    protected virtual void ShowErrorNotAvailable() { }
}

sealed class AdsStateCheckerUi(Container container, GameTime time, UIManager uiManager) : AdsStateChecker(container, time)
{
    protected override void ShowErrorNotAvailable() =>
        uiManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Find("error_try_again_notification") ?? "Error, try again" });
}

/// <summary>What the network expects the loaded video and interstitial to earn; 0 while one is loaded.</summary>
public sealed class VideoRewardsComparer
{
    public decimal RewardVideoReward { get; set; }
    public decimal InterstitialAdReward { get; set; }

    public bool IsInterstitialAdPreferred() => RewardVideoReward > 0 && InterstitialAdReward > RewardVideoReward;
}
