/*
 * Runs a chain from its beginning to its end. PostLoadInit takes up a saved chain, while
 * ActivateOffer begins a new one, from the popup queue or by id. TryClaim takes the price of a
 * step and leads to Claim, which gives the reward and unlocks the next step or ends the chain. The
 * tick ends a chain whose time is up and otherwise reports a step that has become ready. The model
 * and m_activeOffer describe the same chain, so they are changed together and the model is saved
 * first.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Offers;

/// <summary>
/// Begins the chain of the day when the menu has room for an offer, gives its steps and ends it. The steps are given here and not by the popup,
/// so that what was paid for arrives whatever has become of the popup meanwhile.
/// </summary>
public sealed class ChainOffersModule(
    ChainOffersProvider provider, ChainOffersDataModel model, ChainOffersAnalytics analytics, SignalBus signalBus, UIManager uiManager,
    RewardGiver giver, IAdsModule adsModule, InAppManager inAppManager, InAppProductsProvider products,
    PurchasesDataModel purchases) : IPreLoadInit, IEverySecondTickable
{
    const int PopupPriority = 80;

    readonly ReactiveProperty<ChainOfferController?> m_activeOffer = new();

    public ReadOnlyReactiveProperty<ChainOfferController?> ActiveOffer => m_activeOffer;
    public int Order => 11;

    static long Now => TimeExtensions.GetNowTimestamp();

    public void PostLoadInit()
    {
        // Subscribed before the early return, so a chain can begin later even when none was saved
        // or they are still locked.
        signalBus.Subscribe<PopupTriggerSignal>(OnPopupTriggered);
        if (!model.IsOfferActive || !provider.IsOffersUnlocked()) return;
        var offer = provider.GetOfferParamsById(model.Data.OfferId);
        // A saved chain goes on only if its settings are still found, the number of steps agrees,
        // at least one step is unlocked and the finish time is not reached. Otherwise it is closed
        // in the save too, and its end is reported.
        if (offer is null || offer.OfferParams.Length != model.Data.RewardsStatus.Count || model.GetCurrentRewardIndex() < 0 || Now >= model.Data.FinishDateTimestamp) Expire();
        else m_activeOffer.Value = new(offer, model.Data);
    }

    public void EverySecondTick()
    {
        if (m_activeOffer.Value is not { } offer) return;
        if (offer.Duration == TimeSpan.Zero) Expire();
        else ReportIfReady(offer);
    }

    /// <summary>Whatever the day is.</summary>
    public void StartOfferById(string offerId)
    {
        // Comes before the search, since a running chain keeps its own stored settings; once it
        // has ended, the id is looked up in the present ones. An unknown id therefore still ends
        // the running chain.
        FinishCurrentOffer();
        if (provider.GetOfferParamsById(offerId) is not { OfferParams.Length: > 0 } offer) return;
        ActivateOffer(offer);
        uiManager.ShowPanel<ChainOfferPanel>();
    }

    public void FinishCurrentOffer()
    {
        if (m_activeOffer.Value is not null) Expire();
    }

    /// <summary>Asks of the player what a step costs, and gives it when that is paid.</summary>
    public void TryClaim(ChainOfferController offer, int index)
    {
        var step = offer.Steps[index];
        // Goes no further for a chain that is no longer the running one, a step that is not ready,
        // or one with no reward to give. The reward is chosen now and kept by the callbacks, so a
        // later choice cannot replace it while the player pays.
        if (offer != m_activeOffer.Value || offer.GetState(index) != EChainStepState.Ready || provider.GetAvailableRewardData(step) is not { } reward) return;
        switch (step.PriceType)
        {
            case ECostType.Free:
                Claim(offer, index, reward);
                analytics.SendPopupActionEvent("get_free");
                break;
            case ECostType.Ad:
                // One call plays one video, so a step that asks for several must be claimed as
                // many times.
                adsModule.RewardedAdsModule.Watch(ChainOffersAnalytics.Placement, () => CountVideo(offer, index, reward)).Forget();
                break;
            case ECostType.InAppPurchase when products.GetProductInfoById(step.InAppId) is { } product:
                // When the purchases model takes the claim, no new purchase is begun and "buy" is
                // not reported.
                if (purchases.TryClaim(product.ProductId, () => Claim(offer, index, reward))) break;
                inAppManager.TryPurchaseProduct(product.ProductId, ChainOffersAnalytics.Placement, _ =>
                {
                    Claim(offer, index, reward);
                    analytics.SendPopupActionEvent("buy");
                }, analyticsParams: new() { ["type"] = ChainOffersAnalytics.Placement }).Forget();
                break;
        }
    }

    void CountVideo(ChainOfferController offer, int index, RewardData reward)
    {
        // Counted before the events, because they read the count from the status. With an AdCount
        // of 3, the first two videos leave 1 and 2 and stop here; the third claims.
        var watched = ++offer.GetStatus(index).AdWatchedCount;
        model.Save();
        analytics.SendPopupActionEvent("rewarded");
        analytics.SendAdProgressEvent(offer, index);
        if (watched >= offer.Steps[index].AdCount) Claim(offer, index, reward);
    }

    void Claim(ChainOfferController offer, int index, RewardData reward)
    {
        // Given before the check below, so a payment that completes after the chain has ended
        // still brings its reward, but unlocks nothing.
        giver.Give([reward], hasSparks: offer.Steps[index].PriceType != ECostType.Free);
        offer.GetStatus(index).IsRewardClaimed = true;
        analytics.SendGetRewardEvent(offer, index, reward);
        // Its time may have run out during the video.
        if (offer != m_activeOffer.Value) return;
        // After the last step this finds no status and does nothing; the save still keeps the
        // claim. With 3 steps and index 2, 3 < 3 fails and the chain ends as "get_all".
        model.MarkRewardAsUnlocked(index + 1, Now);
        model.Save();
        if (index + 1 < offer.Steps.Count) ReportIfReady(offer);
        else Expire();
    }

    void OnPopupTriggered(PopupTriggerSignal signal)
    {
        if (signal.TriggerType != PopupTriggerType.UpdateStack || !provider.IsOffersUnlocked()) return;
        // A chain whose time ran out since the last tick ends here first, so it is not shown again
        // and a new one may take its place.
        EverySecondTick();
        if (m_activeOffer.Value is { } running)
        {
            // Times are in seconds. If it was shown at 10000 and ReshowMinutes is 30, it is asked
            // for again from 11800 on.
            if (Now >= model.Data.ShowDateTimestamp + running.Parameters.ReshowMinutes * 60.0) Request(priority: 0, () => analytics.SendPopupActionEvent("autoopen"));
        }
        else if (provider.GetAvailableOfferSchedule() is { OfferId: var id } && !model.IsOfferHasBeenStartedToday(id, provider.GetCurrentDate())
            && provider.GetOfferParamsById(id) is { OfferParams.Length: > 0 } offer)
        {
            // It begins only if the queue has room for it.
            Request(PopupPriority, () => ActivateOffer(offer));
        }

        // The action goes along as the ShowCallback, so asking for a place changes nothing in the
        // save by itself.
        void Request(int priority, Action onShown) =>
            signal.AddPopupInfo(new(PopupCategoryType.Offer, priority, uiManager.GetGuidByPanelType<ChainOfferPanel>(), ShowCallback: onShown));
    }

    void ActivateOffer(ChainOfferParams offer)
    {
        // Puts a new storage in place, so Data is read only afterwards. The present settings are
        // stored with the chain and serve it until it expires.
        model.ClearData();
        var storage = model.Data;
        (storage.OfferId, storage.CacheData) = (offer.OfferId, provider.GetDataForCache());
        (storage.ActivateDateTimestamp, storage.FinishDateTimestamp) = (Now, Now + (int)(offer.DurationHours * 3600.0));
        model.CreateOffersData(Now, offer.OfferParams.Length);
        model.MarkOfferAsStarted(offer.OfferId, provider.GetCurrentDate());
        model.Save();
        // Set only after the save, so those who follow ActiveOffer find the model complete.
        var running = m_activeOffer.Value = new(offer, storage);
        analytics.SendOfferStartedEvent();
        ReportIfReady(running);
        analytics.SendPopupActionEvent("autoopen");
    }

    void ReportIfReady(ChainOfferController offer)
    {
        var index = offer.CurrentIndex;
        if (offer.GetStatus(index).IsUnlockEventSent || offer.GetState(index) != EChainStepState.Ready) return;
        // Marked and saved before sending, so a step is reported at most once, even after a
        // restart. A step without an available reward is marked too, but sends nothing.
        offer.GetStatus(index).IsUnlockEventSent = true;
        model.Save();
        if (provider.GetAvailableRewardData(offer.Steps[index]) is { } reward) analytics.SendUnlockRewardEvent(offer, index, reward);
    }

    void Expire()
    {
        // The outcome is read from the claims and not from the clock: one unclaimed step is enough
        // for "end_time".
        analytics.SendOfferFinishedEvent(model.Data.RewardsStatus.TrueForAll(status => status.IsRewardClaimed) ? "get_all" : "end_time");
        (model.Data.IsOfferExpired, model.Data.CacheData) = (true, null);
        // Dropping the stored settings returns the provider to the present ones, while the offer
        // id stays. The followers of ActiveOffer are told last, when all this is saved.
        model.Save();
        m_activeOffer.Value = null;
    }
}
