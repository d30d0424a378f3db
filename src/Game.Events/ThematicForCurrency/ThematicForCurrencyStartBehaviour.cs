using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyStartBehaviour(
    ThematicForCurrencyEventBundleLoaderController bundles, ThematicForCurrencyEventController books, ThematicForCurrencyEventStorageModel storage,
    ThematicForCurrencyRemoteDataProvider remoteData)
    : BaseBookStartBehaviour(bundles, books)
{
    /// <summary>Nobody is invited to a book that is taken away.</summary>
    protected override bool IsCachedEventCanStart(EventStorageData data) => remoteData.IsEventAvailable(data.EventName) && base.IsCachedEventCanStart(data);

    protected override void OnEventHasStarted(EventScheduleData entry)
    {
        storage.SetCustomDataJson(entry.CustomData, entry.EventVersion);
        // What was bought in an earlier run pays for no level of this one.
        storage.SetLastPurchasedLevelNumber(0);
    }
}
