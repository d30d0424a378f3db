/*
 * Credits a purchased ad-free period to storage and saves it before firing the signal, so
 * listeners that read the model find the new end.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed record NoAdsPurchasedSignal;

/// <summary>Gives days without advertisements, on top of those that are left.</summary>
sealed class TimedNoAdsPurchaseProcessor(NoAdsStorageModel storageModel, NoAdsProvider noAdsProvider, TimeController timeController, SignalBus signalBus) : IPurchaseProcessor
{
    public bool IsRestorable => false;

    public void ProcessPurchase(StoreProduct product)
    {
        var storage = storageModel.Data;
        // With 3 days left, buying 7 gives 10; an end already past gives 7 from now.
        storage.NoAdsEndTimestamp = TimeExtensions.AddDays(Math.Max(storage.NoAdsEndTimestamp, timeController.GetCurrentTimestamp()), noAdsProvider.DisableAdsDays);
        storage.WasBought = true;
        storageModel.Save();
        signalBus.Fire<NoAdsPurchasedSignal>();
    }
}
