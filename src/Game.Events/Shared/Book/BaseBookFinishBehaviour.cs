using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Shared;

/// <summary>A book that is read to its end stays until its time is up. One of which nothing was read goes without a word.</summary>
public abstract class BaseBookFinishBehaviour(BaseEventBundleLoaderController bundles, BaseBookEventController books, BaseBookCloser closer)
    : BaseEventFinishBehaviour
{
    public override void PutAway(EventStorageData data)
    {
        RemoveInvitation(data);
        if (books.GetEventData(data.EventName, data.EventId) is { } book) closer.GiveOutstanding(data, book);
        books.Storage.Open(data.EventName, data.EventId);
        QuietFinishEvent(data);
    }

    /// <summary>Puts the book away without a word.</summary>
    protected abstract void QuietFinishEvent(EventStorageData data);

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);

    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (!bundles.IsBundleLoaded(data.EventName)) EventModule.FinishEvent(data.EventId, sendCompletedEvent: !data.IsCompleted);
        else if (books.GetEventData(data.EventName, data.EventId) is null) QuietFinishEvent(data);
        else base.FinishEventAsExpired(data);
    }
}
