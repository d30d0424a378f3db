using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Deletes the bundles of events that went by without the player.</summary>
public abstract class EventExpiredEventsChecker(IEventBundleLoaderProvider provider)
{
    [Inject] protected EventScheduleRemoteConfig Schedule { get; private set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;
    [Inject] CollectionController Collection { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    public virtual void CheckExpiredEventsDirectories()
    {
        // An event may come round again under its name. Then its bundle is needed for the next run, or for the pictures won in an earlier one.
        var needed = provider.GetScheduledEventsListToPreload().Concat(GetScheduledEvents().Where(entry => Events.IsEventFinished(entry.EventId)));
        var missed = GetScheduledEvents().Where(entry => entry.IsClosedAt(Time.UtcNow)).Select(entry => entry.EventName);
        foreach (var eventName in missed.Except(needed.Select(entry => entry.EventName)).Where(IsUnused))
            PellorFileSystemUtils.TryDeleteDirectory(provider.GetLocalPathToEvent(eventName));
    }

    protected abstract List<EventScheduleData> GetScheduledEvents();

    bool IsUnused(string eventName) =>
        Events.GetEventCategory(eventName) is var category && (category == EEventCategory.None || category == provider.GetEventCategory())
        && !Events.IsEventStartedByName(eventName) && Events.GetEventToStartByName(eventName) is null && !FirstStream.IsEventInFirstStream(eventName)
        && Collection.GetAllUnlockedCollectionPicturesByEventType(eventName).Count == 0;
}
