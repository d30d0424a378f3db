/*
 * Turns a purchase of the pass into stored data and then announces it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>A pass begins with its purchase, whatever was left of another.</summary>
sealed class VipSubscriptionPurchaseProcessor(VipSubscriptionOfferProvider provider, VipSubscriptionOfferStorageModel storageModel, TimeController timeController,
    SignalBus signalBus)
    : IPurchaseProcessor
{
    public bool IsRestorable => false;

    public void ProcessPurchase(StoreProduct product)
    {
        storageModel.Data.IsSubscriptiobBought = true;
        // Counted from now and not from the old end: with a term of 7 days, buying with 2 left
        // gives 7, not 9.
        storageModel.Data.TimeToEnableAdsTimestamp = TimeExtensions.AddDays(timeController.GetCurrentTimestamp(), provider.DaysDuration);
        storageModel.Save();
        // Fired last, so that listeners who ask the provider already find the pass active.
        signalBus.Fire<NoAdsPurchasedSignal>();
    }
}
