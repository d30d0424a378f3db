using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>Prepares what is due and invites to it whenever the menu asks for its popups. No level is won in vain until then.</summary>
public sealed class EventStartProcessor(
    IEventModule eventModule, EventsModuleDataProvider events, IEventFirstStreamModule firstStream, IPopupStackObservable popupStack,
    EventFinishProcessor finishProcessor, EventCategories categories, Container container, ClockStorageModel clock, GameTime time)
    : IPopupStackObserver, IInitializable, IDisposable
{
    public int StackPriority => 0;

    public void Initialize() => popupStack.AddObserver(this);
    public void Dispose() => popupStack.RemoveObserver(this);

    public Task UpdatePopupStack()
    {
        TryStartEvents();
        return Task.CompletedTask;
    }

    public void TryStartEvents()
    {
        if (clock.Data.IsInDoubt) return;
        // One event that is wrong must not keep all other popups from the menu.
        if (eventModule.IsEventsAvailable())
        {
            foreach (var waiting in events.GetUnannouncedEvents().ToArray())
                Log.Try(() => GetBehaviour(waiting.EventName).TryStartCachedEvent(waiting));
            foreach (var entry in events.GetEventFromCalendarList().Where(entry => !entry.IsScheduleOnDate() && entry.IsNearAt(time.UtcNow, days: 1)).ToArray())
                Log.Try(() => GetBehaviour(entry.EventName).Prepare(entry));
        }
        foreach (var entry in eventModule.GetActiveEventScheduleDataList()) Log.Try(() => GetBehaviour(entry.EventName).TryStartEvent(entry));
    }

    /// <summary>A level begins. It counts for each event of the day, also for those whose invitations are still to come.</summary>
    public void StartUnannounced()
    {
        if (clock.Data.IsInDoubt) return;
        // Where the menu stood open over night, yesterday's run is still in the way of today's.
        foreach (var over in events.GetCurrentEvents().FindAll(run => run.IsEventExpired() && events.IsNextRunOn(run)))
            Log.Try(() => finishProcessor.GetBehaviour(over.EventName).TryFinishEvent(over));
        // What had to be fetched may be there by now. New players' events are unlocked before their eyes.
        if (!firstStream.IsActiveAndEnabled()) TryStartEvents();
        foreach (var waiting in events.GetEventsListToStart().ToArray())
            if (!categories[events.GetEventCategory(waiting.EventName)].WaitsForInvitation) Log.Try(() => GetBehaviour(waiting.EventName).StartUnannounced(waiting));
    }

    /// <summary>Starts an event that the player has earned or asked for: it waits neither for its turn nor for room.</summary>
    public void ForceStartEvent(EventScheduleData entry, bool isDebug)
    {
        GetBehaviour(entry.EventName).TryStartForceEvent(entry, isDebug);
        if (events.GetEventToStartByName(entry.EventName) is { } waiting) AnnounceNow(waiting);
    }

    /// <summary>Tells of a waiting event at once.</summary>
    public void AnnounceNow(EventStorageData waiting) => GetBehaviour(waiting.EventName).AnnounceNow(waiting);

    public IEventStartBehaviour GetBehaviour(string eventName) => categories[events.GetEventCategory(eventName)].Start(container);
}
