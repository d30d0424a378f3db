/*
 * Decides whether an interstitial is followed by the no-ads popup, and queues that popup. The base
 * class asks CanShowPopup first, then calls ShowNoAdsPopup, and saves the storage that the latter
 * has changed. WasShow parts the first popup, which waits for levels and interstitials, from
 * repeats, which wait for a number of levels.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>
/// A popup once the player has seen enough interstitials, and perhaps again every so many levels. It belongs to the one before it, and needs no room of its own.
/// </summary>
sealed class NoAdsShowProcessorGroupB(ICompletedLevelsCountProvider completedLevels, PopupStackManager popupStackManager, NoAdsAnalyticsProvider analytics)
    : BaseNoAdsShowProcessor
{
    protected override int LevelsToShowWidgets => Config.RemoteData.LevelsToShowWidgets;

    protected override bool CanShowPopup(EInterstitialShowPlacement placement)
    {
        var rules = Config.RemoteData;
        if (!rules.ShowPopupPlacements.Contains(placement)) return false;
        if (Config.BlockedTutorialsInterstitialsPlacements.Contains(placement) && Config.BlockedTutorials.Exists(tutorial => tutorial.IsCanStartTutorial())) return false;
        // With the last popup at 10 levels and a cooldown of 2, 11 completed levels are too few
        // and 12 are enough.
        return Storage.WasShow
            ? NoAdsProvider.IsEnabledReshow && completedLevels.GetCompletedLevelsCount() - Storage.LastLevelPopupShowed >= NoAdsProvider.ReshowLevelsCooldown
            : CampaignLevels >= rules.LevelsToShowPopup && Storage.InterstitialShowCount >= rules.InterstitialCountToShowPopup;
    }

    protected override void ShowNoAdsPopup(EInterstitialShowPlacement placement)
    {
        var screenName = NoAdsAnalyticsProvider.GetScreenNameByInterstitialPlacement(placement);
        // Goes out before the storage changes below, or the trigger would count levels from this
        // popup and come to 0.
        analytics.SenOfferShowPopupEvent(screenName, analytics.GetTriggerName(), analytics.GetReasonName());
        (Storage.LastLevelPopupShowed, Storage.WasShow) = (completedLevels.GetCompletedLevelsCount(), true);
        popupStackManager.ForceShowPopup(new()
        {
            Priority = 100, IgnoreCooldown = true, IgnorePriority = true, IgnoreSizeLimit = true,
            PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<NoAdsPopupPanel>(), PanelData = new NoAdsPopupPanelData(screenName),
        }, isAsked: false);
    }
}
