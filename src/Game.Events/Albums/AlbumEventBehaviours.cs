using Zarnock.Engine;

namespace Zarnock.Game.Events;

public sealed class AlbumEventScheduleDataProvider(AlbumRemoteDataProvider remote) : GatedEventScheduleDataProvider(EEventCategory.Album)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListAlbum;

    protected override bool IsAvailable() => remote.IsModuleEnabled && remote.IsEventUnlocked && base.IsAvailable();
}

/// <summary>An album begins without a word: its button is there, and packs come.</summary>
public sealed class AlbumEventStartBehaviour(IEventModule eventModule, AlbumRemoteDataProvider remote) : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (!remote.IsEventUnlocked) return;
        if (remote.GetAlbumSettings(entry.EventId) is not null) base.TryStartEvent(entry);
        else AlbumLogger.SendCrashlytics($"Attempt to start album event {entry.EventId} that doesn't exist in album settings.");
    }

    /// <summary>A developer gets any of the albums, also one that is finished.</summary>
    public override void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        if (isDebug && remote.RemoteData.AlbumSettings is { Count: > 0 } albums)
        {
            if (Events.GetEventByName(entry.EventName) is { } running) eventModule.FinishEvent(running.EventId, sendCompletedEvent: false);
            entry.EventId = albums[RandomSource.Shared.Range(0, albums.Count)].Id;
            Storage.Data.CompletedEvents.Remove(entry.EventId);
        }
        base.TryStartForceEvent(entry, isDebug);
    }

    public override void TryStartCachedEvent(EventStorageData data)
    {
        if (IsCachedEventCanStart(data)) eventModule.StartEvent(data.EventId);
        else RemoveCachedEvent(data);
    }

    protected override int GetPriority() => AlbumModuleConstants.StartPopupPriority;

    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;

    /// <summary>Its settings name the rewards.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }

    protected override void OnEventHasStarted(EventScheduleData entry) => eventModule.StartEvent(entry.EventId);

    protected override void ShowStartEventPanel(EventScheduleData entry, bool ignorePopupStack) { }
}

/// <summary>It ends as quietly as it began. A full album is ended by its reward, and waits for that.</summary>
public sealed class AlbumEventFinishBehaviour(IEventModule eventModule, EventsModuleDataProvider events, AlbumRemoteDataProvider remote)
    : IEventFinishBehaviour
{
    public void TryFinishEvent(EventStorageData data)
    {
        var isWithdrawn = events.EnableEventCompletionWhenNotOnCalendar && !events.IsEventInCalendarList(data);
        if (data.IsEventExpired() || isWithdrawn || !remote.IsModuleEnabled) eventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    }

    public void TryForceFinishEvent(EventStorageData data) { }
}
