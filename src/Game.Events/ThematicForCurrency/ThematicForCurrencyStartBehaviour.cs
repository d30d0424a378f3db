using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyStartBehaviour(
    ThematicForCurrencyEventBundleLoaderController bundles, ThematicForCurrencyEventController books, ThematicForCurrencyEventStorageModel storage)
    : BaseBookStartBehaviour(bundles, books)
{
    protected override void OnEventHasStarted(EventScheduleData entry)
    {
        storage.SetCustomDataJson(entry.CustomData, entry.EventVersion);
        // What was bought in an earlier run pays for no level of this one.
        storage.SetLastPurchasedLevelNumber(0);
    }
}
