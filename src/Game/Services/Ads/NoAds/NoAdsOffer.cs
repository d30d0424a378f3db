using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>What all ways to the offer have in common: when they are there, and what pressing them does.</summary>
sealed class NoAdsOffer(INoAdsModule noAdsModule, NoAdsProvider noAdsProvider, NoAdsAnalyticsProvider analytics, InAppManager inAppManager, UIManager uiManager,
    PopupStackManager popupStackManager, SignalBus signalBus)
{
    public bool IsOpen => noAdsModule.CanShowNoAdsWidgets;

    /// <summary>Calls back whenever an offer to be rid of advertisements may have come or gone.</summary>
    public IDisposable Watch(Action onChanged) => Disposable.Combine(
        Watch<NoAdsNeedShowSignal>(onChanged), Watch<LevelCompletedSignal>(onChanged), Watch<PurchasesRestoredSignal>(onChanged), Watch<NoAdsPurchasedSignal>(onChanged));

    /// <summary>Opens the popup, if the offer has one; else the store.</summary>
    public void Take(string placement)
    {
        analytics.SendOfferPushEvent(placement);
        if (!noAdsProvider.IsEnabledPopups)
        {
            Buy(placement);
            return;
        }
        popupStackManager.RemovePopupFromStack(uiManager.GetGuidByPanelType<NoAdsPopupPanel>());
        uiManager.ShowPanel<NoAdsPopupPanel>(new NoAdsPopupPanelData(placement));
        analytics.SenOfferShowPopupEvent(placement, "push");
    }

    public void Buy(string placement, Action? onBought = null)
    {
        if (!inAppManager.IsActive) return;
        signalBus.Fire(new InAppPurchaseStatusChangedSignal(true));
        inAppManager.TryPurchaseProduct(noAdsProvider.GetProductId(), placement, _ => End(onBought), (_, _) => End(null), analytics.GetInAppPurchaseParameters()).Forget();

        void End(Action? then)
        {
            signalBus.Fire(new InAppPurchaseStatusChangedSignal(false));
            then?.Invoke();
        }
    }

    IDisposable Watch<TSignal>(Action listener) => signalBus.Observe<TSignal>().Subscribe(_ => listener());
}
