using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The event ends when its time is up, or when the remote settings say so.</summary>
public sealed class SolitaireEventFinishBehaviour(
    SolitaireEventBundleLoaderController bundles, SolitaireEventController books, SolitaireDataProvider dataProvider, SolitaireEventForceFinishProcess process)
    : BaseBookFinishBehaviour(bundles, books, process)
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (dataProvider.GetForcedFinishEventData(data.EventName) is not { } forced) base.TryFinishEvent(data);
        else if (forced.QuietFinish) PutAway(data);
        else FinishEventAsExpired(data);
    }

    protected override void QuietFinishEvent(EventStorageData data) => process.ForceFinishEvent(data);
}
