using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed record VipSubscriptionOfferPurchasedSignal;

/// <summary>What all ways to the pass have in common.</summary>
sealed class VipSubscriptionOffer(VipSubscriptionOfferAnalytics analytics, UIManager uiManager, PopupStackManager popupStackManager, SignalBus signalBus)
{
    /// <summary>The player has asked for it.</summary>
    public void Open(string placement)
    {
        popupStackManager.RemovePopupFromStack(uiManager.GetGuidByPanelType<VipSubscriptionOfferPanel>());
        uiManager.ShowPanel<VipSubscriptionOfferPanel>(new VipSubscriptionOfferPanelData(placement));
        analytics.SendOfferPushEvent(placement);
        analytics.SenOfferShowPopupEvent(placement, "icon_tap");
    }

    /// <summary>The first gift follows at once.</summary>
    public void OnPurchased()
    {
        signalBus.Fire<VipSubscriptionOfferPurchasedSignal>();
        signalBus.Fire<ForceUpdatePopupQueueSignal>();
    }
}
