using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>
/// The album is put away by the panel that tells so, or without a word when it is empty or the calendar has long forgotten it. A full one is ended
/// by its reward, and waits for that.
/// </summary>
public sealed class AlbumEventFinishBehaviour(AlbumRemoteDataProvider remote, AlbumDataModel model) : BaseEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (remote.IsModuleEnabled) base.TryFinishEvent(data);
        else PutAway(data);
    }

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, AlbumModuleConstants.FinishPopupPriority);

    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (model.GetCollectedCardsCount() > 0 && remote.GetAlbumSettings(data.EventId) is not null) base.FinishEventAsExpired(data);
        else PutAway(data);
    }

    void PutAway(EventStorageData data) => EventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
}
