using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Albums;

/// <summary>An album waits for no popup: its button is there, and packs come. <see cref="AlbumAnnouncements"/> tells of it when it may.</summary>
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
            entry.EventId = albums.Random().Id;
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
