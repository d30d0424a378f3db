using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>Tells in the menu that an album has begun, and once more before it closes. That can't wait: who plays little would hear of it too late.</summary>
public sealed class AlbumAnnouncements(
    EventsModuleDataProvider events, EventsStorageModel storage, AlbumDataModel model, AlbumRemoteDataProvider remote,
    IAlbumEventLifeTimeProvider lifetime, IPopupStackObservable popupStack, SignalBus signals, GameTime time, Container container)
    : IPopupStackObserver, IPopupClaim, IInitializable, IDisposable
{
    const int LastDays = 5;

    IDisposable? m_arrival;

    // Only when they are needed: they ask what has a claim.
    PopupStackManager Popups => field ??= container.Resolve<PopupStackManager>();

    public int StackPriority => 0;

    bool IPopupClaim.IsClaiming => Running is { } run && IsReminderDue(run);

    /// <summary>Null while its cards can't be shown.</summary>
    EventStorageData? Running => lifetime.IsEventActiveReactiveProperty.CurrentValue && remote.GetCurrentAlbumSettings() is not null
        && events.GetEventByName(AlbumModuleConstants.EventName) is { } run && !run.IsEventExpired() ? run : null;

    public void Initialize()
    {
        popupStack.AddObserver(this);
        m_arrival = lifetime.IsEventActiveReactiveProperty.Subscribe(_ => OnCardsArrived());
    }

    public void Dispose()
    {
        popupStack.RemoveObserver(this);
        m_arrival?.Dispose();
    }

    public Task UpdatePopupStack()
    {
        if (Running is not { } run) return Task.CompletedTask;

        var album = remote.GetCurrentAlbumSettings()!;
        if (IsReminderDue(run))
            Tell(() => model.WildCardScore >= album.WildCardStarsCost
                ? Terms.Translate("album.wild_card_waits")
                : Terms.Translate("album.ends_soon", model.GetCollectedCardsCount(), album.GetAllCardsCount()), run, isUrgent: true);
        else if (run.IsFirstStart) Tell(() => Terms.Translate("album.description"), run, isUrgent: false);
        return Task.CompletedTask;
    }

    /// <summary>At the start of the game, the menu has asked for its popups by then. Who ends it after a level would never be told.</summary>
    void OnCardsArrived()
    {
        if (Running is { } run && IsReminderDue(run)) signals.TryFire(new EventScheduleUpdatedSignal());
    }

    bool IsReminderDue(EventStorageData run) => !run.IsFirstStart && !model.Data.IsEndAnnounced && IsEnding(run);

    bool IsEnding(EventStorageData run) => run.EndDateTime - time.UtcNow <= TimeSpan.FromDays(LastDays);

    void Tell(Func<string> message, EventStorageData run, bool isUrgent) => Popups.AddPopupToStack(new()
    {
        NeedsNoRoom = isUrgent,
        IgnoreCooldown = isUrgent,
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
