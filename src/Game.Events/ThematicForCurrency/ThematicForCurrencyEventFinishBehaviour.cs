/*
 * Chooses how a book ends: by the shared rules, or, if the remote data forces its finish, quietly
 * or as an expired one. A quiet finish closes the book without its panel.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyEventFinishBehaviour(
    ThematicForCurrencyEventBundleLoaderController bundles, ThematicForCurrencyEventController books,
    ThematicForCurrencyEventForceFinishProcess finishProcess, ThematicForCurrencyRemoteDataProvider remoteData) : BaseBookFinishBehaviour(bundles, books, finishProcess)
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (!remoteData.TryGetForcedFinishEventData(data.EventName, out var forced)) base.TryFinishEvent(data);
        else if (forced.QuietFinish) PutAway(data);
        else FinishEventAsExpired(data);
    }

    protected override void QuietFinishEvent(EventStorageData data)
    {
        // No panel is open here, so the process gets a completed task and has nothing to wait for.
        if (remoteData.TryGetForcedFinishEventData(data.EventName, out var forced)) finishProcess.ForceFinishEvent(data, forced, Task.CompletedTask).Forget();
        else finishProcess.Close(data);
    }
}
