using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>Tells in the menu that an album has begun, and once more before it closes.</summary>
public sealed class AlbumAnnouncements(
    EventsModuleDataProvider events, EventsStorageModel storage, AlbumDataModel model, AlbumRemoteDataProvider remote,
    IAlbumEventLifeTimeProvider lifetime, PopupStackManager popups, IPopupStackObservable popupStack, GameTime time)
    : IPopupStackObserver, IInitializable, IDisposable
{
    const int LastDays = 5;

    public int StackPriority => 0;

    public void Initialize() => popupStack.AddObserver(this);
    public void Dispose() => popupStack.RemoveObserver(this);

    public Task UpdatePopupStack()
    {
        if (!lifetime.IsEventActiveReactiveProperty.CurrentValue || remote.GetCurrentAlbumSettings() is not { } album) return Task.CompletedTask;
        if (events.GetEventByName(AlbumModuleConstants.EventName) is not { } run || run.IsEventExpired()) return Task.CompletedTask;

        if (run.IsFirstStart) Tell(Terms.Translate("album.description"), run);
        else if (!model.Data.IsEndAnnounced && IsEnding(run))
            Tell(model.WildCardScore >= album.WildCardStarsCost
                ? Terms.Translate("album.wild_card_waits")
                : Terms.Translate("album.ends_soon", model.GetCollectedCardsCount(), album.GetAllCardsCount()), run);
        return Task.CompletedTask;
    }

    bool IsEnding(EventStorageData run) => run.EndDateTime - time.UtcNow <= TimeSpan.FromDays(LastDays);

    void Tell(string message, EventStorageData run) => popups.AddPopupToStack(new()
    {
        PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<AlbumNewsPanel>(),
        Priority = AlbumModuleConstants.StartPopupPriority,
        PanelData = new AlbumNewsPanelData(message, () => MarkAsTold(run)),
    });

    void MarkAsTold(EventStorageData run)
    {
        // Whoever hears of an album in its last days needs no reminder that it ends.
        if (IsEnding(run)) model.Data.IsEndAnnounced = true;
        run.IsFirstStart = false;
        model.Save();
        storage.Save();
    }
}
