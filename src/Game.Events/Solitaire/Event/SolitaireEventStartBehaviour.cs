using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventStartBehaviour(
    SolitaireEventBundleLoaderController bundles, SolitaireEventController books, SolitaireDataProvider dataProvider) : BaseBookStartBehaviour(bundles, books)
{
    /// <summary>Nobody is invited to cards that are taken away.</summary>
    protected override bool IsCachedEventCanStart(EventStorageData data) =>
        dataProvider.GetForcedFinishEventData(data.EventName) is null && base.IsCachedEventCanStart(data);
}
