/*
 * Offers the player an end of advertisements after an interstitial, and tells whether the widgets
 * for it may be seen. NoAdsShowProcessorFactory picks the processor by the popup setting;
 * TryShowNoAds then runs the common checks and leaves the rest to CanShowPopup and ShowNoAdsPopup
 * of the subclass. They share the stored NoAdsStorage, which is saved after each offer.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

/// <summary>One way of offering an end of advertisements.</summary>
abstract class BaseNoAdsShowProcessor
{
    protected NoAdsStorage Storage => StorageModel.Data;
    protected int CampaignLevels => LevelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount();
    /// <summary>
    /// Completed levels of the campaign from which the widgets may be seen, this number included.
    /// </summary>
    protected abstract int LevelsToShowWidgets { get; }

    [Inject] protected NoAdsProvider NoAdsProvider { get; private set; } = null!;
    [Inject] protected NoAdsRemoteConfig Config { get; private set; } = null!;
    [Inject] NoAdsStorageModel StorageModel { get; set; } = null!;
    [Inject] ILevelModeInfoProvider LevelModeInfoProvider { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    public bool CanShowWidgets() => !NoAdsProvider.IsNoAds() && CampaignLevels >= LevelsToShowWidgets;

    /// <summary>An interstitial has just been closed.</summary>
    public void TryShowNoAds(EInterstitialShowPlacement placement)
    {
        if (NoAdsProvider.IsNoAds() || !NetworkExtension.CheckInternetConnection() || !CanShowPopup(placement)) return;
        // Comes before Save, so that what a subclass changes in Storage is written along with
        // WasAnyShow.
        ShowNoAdsPopup(placement);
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

    protected override bool CanShowPopup(EInterstitialShowPlacement placement) => Storage.IsFirstRun;
    /// <summary>
    /// Only the flag is cleared here, so CanShowPopup turns the next interstitial away.
    /// </summary>
    protected override void ShowNoAdsPopup(EInterstitialShowPlacement placement) => Storage.IsFirstRun = false;
}

sealed class NoAdsShowProcessorFactory(Container container, NoAdsProvider noAdsProvider)
{
    /// <summary>
    /// The container makes them because their dependencies are injected properties, which a plain
    /// new would leave null.
    /// </summary>
    public BaseNoAdsShowProcessor GetProcessor() =>
        noAdsProvider.IsEnabledPopups ? container.Create<NoAdsShowProcessorGroupB>() : container.Create<NoAdsShowProcessorGroupА>();
}
