/*
 * Decides after an interstitial whether to offer an end of advertisements, and in what way. The
 * factory picks one of two processors, and NoAdsModule hands it the placement of the interstitial
 * through TryShowNoAds. That method makes the common checks, leaves the rest to CanShowPopup and
 * ShowNoAdsPopup, then saves and fires the signal that has the buttons look again. The processors
 * change NoAdsStorage but leave saving to the base.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>One way of offering an end of advertisements.</summary>
abstract class BaseNoAdsShowProcessor
{
    protected NoAdsStorage Storage => StorageModel.Data;
    protected int CampaignLevels => LevelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount();
    protected abstract int LevelsToShowWidgets { get; }

    [Inject] protected NoAdsProvider NoAdsProvider { get; private set; } = null!;
    [Inject] protected NoAdsRemoteConfig Config { get; private set; } = null!;
    [Inject] NoAdsStorageModel StorageModel { get; set; } = null!;
    [Inject] ILevelModeInfoProvider LevelModeInfoProvider { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    /// <summary>
    /// Buttons ask for no connection and no earlier popup, only for enough campaign levels and a
    /// player who still sees advertisements.
    /// </summary>
    public bool CanShowWidgets() => !NoAdsProvider.IsNoAds() && CampaignLevels >= LevelsToShowWidgets;

    /// <summary>An interstitial has just been closed.</summary>
    public void TryShowNoAds(EInterstitialShowPlacement placement)
    {
        // Bought for good, bought for some days and an active VIP subscription all count as no ads
        // here, and end the matter before the group's own rules are asked.
        if (NoAdsProvider.IsNoAds() || !NetworkExtension.CheckInternetConnection() || !CanShowPopup(placement)) return;
        ShowNoAdsPopup(placement);
        // Set after ShowNoAdsPopup, since the trigger and reason sent from there still have to see
        // whether this is the first offer. The save below also covers what the processor has
        // changed.
        Storage.WasAnyShow = true;
        StorageModel.Save();
        SignalBus.Fire<NoAdsNeedShowSignal>();
    }

    protected abstract bool CanShowPopup(EInterstitialShowPlacement placement);
    protected abstract void ShowNoAdsPopup(EInterstitialShowPlacement placement);
}

/// <summary>No popup: the first interstitial is all the offer there is. Mind the name: its last letter is a Cyrillic one.</summary>
sealed class NoAdsShowProcessorGroupА : BaseNoAdsShowProcessor
{
    protected override int LevelsToShowWidgets => Config.NoAdsSwitcherShowLevel;

    /// <summary>
    /// True until the first offer goes through; ShowNoAdsPopup clears it, so later interstitials
    /// neither save nor signal again.
    /// </summary>
    protected override bool CanShowPopup(EInterstitialShowPlacement placement) => Storage.IsFirstRun;
    protected override void ShowNoAdsPopup(EInterstitialShowPlacement placement) => Storage.IsFirstRun = false;
}

/// <summary>A popup once the player has seen enough interstitials, and perhaps again every so many levels.</summary>
sealed class NoAdsShowProcessorGroupB(
    ICompletedLevelsCountProvider completedLevels, PopupStackManager popupStackManager, IPopupAllowance allowance, NoAdsAnalyticsProvider analytics)
    : BaseNoAdsShowProcessor
{
    protected override int LevelsToShowWidgets => Config.RemoteData.LevelsToShowWidgets;

    protected override bool CanShowPopup(EInterstitialShowPlacement placement)
    {
        var rules = Config.RemoteData;
        if (!rules.ShowPopupPlacements.Contains(placement) || !allowance.HasRoom) return false;
        // A due lesson holds the popup back only after the listed placements; elsewhere the
        // tutorials aren't asked.
        if (Config.BlockedTutorialsInterstitialsPlacements.Contains(placement) && Config.BlockedTutorials.Exists(tutorial => tutorial.IsCanStartTutorial())) return false;
        // The first popup goes by campaign levels and interstitials seen, the current one
        // included, as NoAdsModule counts it beforehand: with a limit of 5, the fifth will do.
        // Repeats go by completedLevels instead: last popup at 10 and a cooldown of 3 means 13.
        return Storage.WasShow
            ? NoAdsProvider.IsEnabledReshow && completedLevels.GetCompletedLevelsCount() - Storage.LastLevelPopupShowed >= NoAdsProvider.ReshowLevelsCooldown
            : CampaignLevels >= rules.LevelsToShowPopup && Storage.InterstitialShowCount >= rules.InterstitialCountToShowPopup;
    }

    protected override void ShowNoAdsPopup(EInterstitialShowPlacement placement)
    {
        var screenName = NoAdsAnalyticsProvider.GetScreenNameByInterstitialPlacement(placement);
        // Has to come before the storage is updated, because the trigger is worked out from the
        // previous LastLevelPopupShowed.
        analytics.SenOfferShowPopupEvent(screenName, analytics.GetTriggerName(), analytics.GetReasonName());
        (Storage.LastLevelPopupShowed, Storage.WasShow) = (completedLevels.GetCompletedLevelsCount(), true);
        popupStackManager.ForceShowPopup(new()
        {
            Priority = 100, IgnoreCooldown = true, IgnorePriority = true, IgnoreSizeLimit = true,
            PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<NoAdsPopupPanel>(), PanelData = new NoAdsPopupPanelData(screenName),
        });
    }
}

sealed class NoAdsShowProcessorFactory(Container container, NoAdsProvider noAdsProvider)
{
    /// <summary>
    /// NoAdsModule keeps the processor it gets, so a later change of IsEnabledPopups doesn't swap
    /// the group.
    /// </summary>
    public BaseNoAdsShowProcessor GetProcessor() =>
        noAdsProvider.IsEnabledPopups ? container.Create<NoAdsShowProcessorGroupB>() : container.Create<NoAdsShowProcessorGroupА>();
}
