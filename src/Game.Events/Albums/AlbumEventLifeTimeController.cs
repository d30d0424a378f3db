using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Albums;

/// <summary>Opens an album when its run begins, fetches its pictures, and puts all of it away when the run ends.</summary>
public sealed class AlbumEventLifeTimeController(
    AlbumDataModel dataModel, AlbumRemoteDataProvider remote, AlbumKeepsakes keepsakes, AlbumEventRewardUxFlowController rewards, SignalBus signals,
    IAddressablesLoadingService content, EventsModuleDataProvider events, EventScheduleRemoteConfig schedule)
    : IAlbumEventLifeTimeProvider, IPreLoadInit, ILateDisposable
{
    readonly ReactiveProperty<bool> m_isEventActive = new();
    readonly CompositeDisposable m_subscriptions = [];
    CancellationTokenSource? m_loading;

    public ReadOnlyReactiveProperty<bool> IsEventActiveReactiveProperty => m_isEventActive;
    public int Order => 0;

    public void PostLoadInit()
    {
        if (!remote.IsModuleEnabled) return;
        m_subscriptions.Clear();
        signals.Listen<EventStartedSignal>(m_subscriptions, OnEventStarted);
        signals.Listen<EventFinishedSignal>(m_subscriptions, OnEventFinished);

        // Two saves tell which album it is. Where the game ended between them, that of the events holds.
        var run = events.GetEventByName(AlbumModuleConstants.EventName);
        if ((run?.EventId ?? "") != dataModel.ActiveEventId)
        {
            Log.Try(() => rewards.GiveOutstanding(asGift: true));
            Open(run?.EventId ?? "");
        }
        if (run is null) return;
        // The calendar may have moved the end. One that is written in days was counted from the run's start, and stands.
        if (!run.StartByDebug && schedule.GetEventById(run.EventId) is { } entry && EventsDateTimeValidator.Days(entry.EndTime) is null)
            run.EndDateTime = entry.GetParsedEndTime();
        LoadContent().Forget();
    }

    public void LateDispose()
    {
        m_subscriptions.Dispose();
        m_loading?.Cancel();
    }

    async Task LoadContent()
    {
        var (data, token) = (remote.RemoteData, (m_loading = new()).Token);
        if (remote.GetCurrentAlbumSettings() is not { } album) return;
        dataModel.Data.AlbumId = album.Id;
        dataModel.Save();
        var isLoaded = await content.PreloadContentWithRetry(remote.GetCurrentAlbumCatalogId(), data.BundleLabel, data.RetryLoadingCooldownSeconds, token);
        if (!token.IsCancellationRequested) m_isEventActive.Value = isLoaded;
    }

    void OnEventStarted(EventStartedSignal signal)
    {
        if (signal.EventName != AlbumModuleConstants.EventName || m_isEventActive.Value) return;
        m_loading?.Cancel();
        Open(signal.EventId);
        LoadContent().Forget();
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        if (signal.EventName != AlbumModuleConstants.EventName) return;
        m_loading?.Cancel();
        Log.Try(() => rewards.GiveOutstanding());
        // Only the catalogue knows the files.
        Log.Try(() => content.CleanCache(remote.RemoteData.BundleLabel));
        content.RemoveCatalog(remote.GetCurrentAlbumCatalogId());
        Open("");
        m_isEventActive.Value = false;
    }

    /// <param name="eventId">Empty when there is no next album.</param>
    void Open(string eventId)
    {
        keepsakes.Keep();
        dataModel.SetActiveEventId(eventId);
    }
}
