using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Events;

/// <summary>Sells an event's offer. What is paid for is given at once, whatever has become of the popup.</summary>
/// <param name="popupName">For the reports.</param>
/// <param name="placement">The same, of the purchase.</param>
public abstract class BaseEventOfferPresenter<TView>(UIManager uiManager, BaseEventOfferController offer, string popupName, string placement)
    : BaseVoidPopupPresenter<TView>(uiManager) where TView : BaseEventOfferPanel
{
    [Inject] protected AnalyticsProvider Analytics { get; private set; } = null!;
    [Inject] InAppProductsProvider Products { get; set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;
    [Inject] GetItemAnalyticsService ItemAnalytics { get; set; } = null!;
    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;

    protected abstract Dictionary<string, object?> PurchaseParameters { get; }

    protected abstract void ReportMissingProduct(string? productId);

    /// <summary>The player has chosen; the store has not answered yet.</summary>
    protected virtual void OnAnswered(bool wantsToBuy) { }

    protected override void OnViewShown(TView view)
    {
        base.OnViewShown(view);
        if (offer.OfferTerms is not { } terms || offer.GetRewards() is not { Count: > 0 } rewards)
        {
            Complete();
            return;
        }
        if (Products.GetProductDataById(terms.OfferProductId ?? "") is not { ProductInfo.AndroidId: var storeId } product)
        {
            ReportMissingProduct(terms.OfferProductId);
            Complete();
            return;
        }
        var price = InAppManager.GetPrice(storeId, product.DefaultPrice.DefaultPrice());
        view.ShowRewards(rewards);
        view.SetPrice(price, SaleInfo.ParsePriceRoundUp(price, terms.OfferSalePercent).PriceBeforeSale, terms.OfferSalePercent);
        LifeTimeDisposables.Add(offer.CooldownReactive.Subscribe(view.UpdateTimer));
        LifeTimeDisposables.Add(view.PurchaseButton.EventButtonClick.Subscribe(_ => Purchase(view, storeId, rewards)));
        LifeTimeDisposables.Add(view.CloseButton.EventButtonClick.Subscribe(_ =>
        {
            OnAnswered(wantsToBuy: false);
            Complete();
        }));
        Analytics.SendOfferShowPopupEvent(popupName, "event_currency", "main", 0, storeId);
    }

    protected override void Complete()
    {
        if (EngineObject.Exists(View)) View!.SetInteractable(false);
        base.Complete();
    }

    void Purchase(TView view, string storeId, List<RewardData> rewards)
    {
        // A store that is switched off never answers.
        view.SetInteractable(!InAppManager.IsActive);
        InAppManager.TryPurchaseProduct(storeId, placement, _ => ApplyReward(view, storeId, rewards).Forget(),
            (_, _) => view.SetInteractable(true), PurchaseParameters).Forget();
        OnAnswered(wantsToBuy: true);
    }

    async Task ApplyReward(TView view, string storeId, List<RewardData> rewards)
    {
        // The store may be left open for days.
        if (offer.IsEventOver)
        {
            offer.KeepForNextEvent(storeId);
            UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("event_offer.late") });
            Complete();
            return;
        }
        ItemAnalytics.SendGetItemAnalyticsEvent(rewards, "iap", "offer_popup", storeId);
        offer.IncreaseOfferPurchasingCount();
        try
        {
            if (EngineObject.Exists(view)) await view.PlayApplyRewardAnimation();
            else rewards.ForEach(Behaviours.InstantApplyReward);
        }
        finally
        {
            Complete();
        }
    }
}
