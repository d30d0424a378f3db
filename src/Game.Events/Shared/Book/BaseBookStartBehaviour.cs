namespace Zarnock.Game.Events.Shared;

/// <summary>A book begins once its bundle is there, and not while an earlier run of it still is.</summary>
public abstract class BaseBookStartBehaviour(BaseEventBundleLoaderController bundles, BaseBookEventController books) : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        bundles.TryLoadEventBundle(entry.EventName, force: false);
        if (!Events.IsEventStartedByName(entry.EventName)) base.TryStartEvent(entry);
    }

    /// <summary>Whoever asks for a book gets it, also one that is finished.</summary>
    public override void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        bundles.TryLoadEventBundle(entry.EventName, force: true);
        if (!HasRoom(entry) || Events.IsEventStartedByName(entry.EventName)) return;
        if (!HasRewardForEvent(entry, out var rewardId) || !IsResourcesLoaded(entry, rewardId)) return;
        Storage.Data.CompletedEvents.Remove(entry.EventId);
        StartEvent(entry, rewardId, ignorePopupStack: true, isDebug);
    }

    /// <summary>After a new start of the game the bundle has to be read again.</summary>
    public override void TryStartCachedEvent(EventStorageData data)
    {
        bundles.TryLoadEventBundle(data.EventName, force: false);
        if (!IsCachedEventCanStart(data) || IsReadable(data.EventName, data.EventId)) base.TryStartCachedEvent(data);
    }

    protected override int GetPriority() => 35;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => IsReadable(entry.EventName, entry.EventId);

    bool IsReadable(string eventName, string eventId) => bundles.IsBundleLoaded(eventName) && books.GetEventData(eventName, eventId) is not null;
}
