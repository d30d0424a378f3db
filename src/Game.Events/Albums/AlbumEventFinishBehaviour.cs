using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>The album is put away by the panel that tells so. A full one is ended by its reward, and waits for that.</summary>
public sealed class AlbumEventFinishBehaviour(AlbumRemoteDataProvider remote) : BaseEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (remote.IsModuleEnabled) base.TryFinishEvent(data);
        else EventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    }

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, AlbumModuleConstants.StartPopupPriority);
}
