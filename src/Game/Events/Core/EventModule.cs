/*
 * Moves runs through their life in the saved storage: waiting to start, running, then completed
 * and removed. Starting, announcing and finishing find the run by its id, do nothing when there is
 * none, and both save and signal the change. Questions about runs go to the data provider.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events;

public sealed class EventModule(
    EventsStorageModel storage, SignalBus signals, EventAnalyticsProvider analytics, IEventScheduleDataProvider scheduleProvider,
    IEventModuleAvailableProvider availableProvider, EventsModuleDataProvider events) : IEventModule
{
    EventsStorage Stored => storage.Data;
    /// <summary>
    /// Evaluated anew at each use, so the answer follows the calendar and the clock of that moment.
    /// </summary>
    IEnumerable<string> Due => events.GetEventFromCalendarList().Where(static entry => entry.IsScheduleOnDate()).Select(static entry => entry.EventId);

    public bool IsEventsAvailable() => availableProvider.IsEventsAvailable();
    public List<EventStorageData> GetCurrentEvents() => events.GetCurrentEvents();
    public EventStorageData? GetEventByName(string eventName) => events.GetEventByName(eventName);
    public EventStorageData? GetEventById(string eventId) => events.GetEventById(eventId);
    public EventStorageData? GetEventByCategory(EEventCategory category) => events.GetEventByCategory(category);

    /// <summary>
    /// Runs must be taken back before the provider is asked, so that its answer already reckons
    /// with them. The ids are copied first because taking one back may change the list being read.
    /// </summary>
    public List<EventScheduleData> GetActiveEventScheduleDataList()
    {
        // They ended by a clock that was wrong, and have their days yet.
        foreach (var eventId in Stored.EndedOutOfDays.Intersect(Due).ToArray()) Stored.TakeBack(eventId);
        return scheduleProvider.GetActiveEventScheduleDataList();
    }

    public void StartEvent(string eventId)
    {
        // Only a waiting run can start; an unknown id changes nothing.
        if (Stored.EventsToStart.Find(data => data.EventId == eventId) is not { } data) return;
        Stored.StartedEventsNumber++;
        storage.AddEvent(data);
        // Listeners hear of the start before the run is taken off the waiting list and before the
        // save.
        signals.TryFire(new EventStartedSignal(data.EventName, eventId));
        analytics.SendGameEventStart(data);
        Stored.EventsToStart.Remove(data);
        storage.Save();
    }

    /// <summary>
    /// Serves waiting and running events alike: a waiting one is started first. Null means that the
    /// id belongs to neither.
    /// </summary>
    public EventStorageData? AnnounceEvent(string eventId)
    {
        if (!events.IsEventStartedById(eventId)) StartEvent(eventId);
        if (GetEventById(eventId) is not { } data) return null;
        data.IsFirstStart = false;
        storage.Save();
        signals.TryFire(new EventAnnouncedSignal(data.EventName));
        return data;
    }

    public void FinishEvent(string eventId, bool sendCompletedEvent)
    {
        if (GetEventById(eventId) is not { } data) return;
        if (Stored.FirstEventStorageData.EventId == eventId) Stored.FirstEventStorageData.SkipNewUserFirstEvent = true;
        if (sendCompletedEvent && !events.IsEventFinished(eventId)) analytics.SendGameEventComplete(data);
        Stored.CompleteEvent(data);
        // Remembers a run that ended while the calendar didn't have it due. If a run for the 10th
        // to the 12th ends while the clock shows the 20th, and the clock is then set back to the
        // 11th, its id is due again and GetActiveEventScheduleDataList takes it back.
        if (!Due.Contains(eventId)) Stored.EndedOutOfDays.Add(eventId);
        Stored.RemoveEvent(data);
        storage.Save();
        signals.TryFire(new EventFinishedSignal(data.EventName, eventId));
    }

    public void MarkEventAsCompleted(string eventId)
    {
        // A run that is already completed stops here too, so repeated calls don't report it again.
        // The run stays stored until FinishEvent.
        if (GetEventById(eventId) is not { IsCompleted: false } data) return;
        analytics.SendGameEventComplete(data);
        data.IsCompleted = true;
        storage.Save();
    }

    public void AddForceStartEvent(EventScheduleData entry)
    {
        if (Stored.ForceScheduleEventsList.Contains(entry)) return;
        Stored.ForceScheduleEventsList.Add(entry);
        storage.Save();
        signals.TryFire(new EventScheduleUpdatedSignal());
    }

    public void RemoveForceStartEvents(string eventName)
    {
        if (Stored.ForceScheduleEventsList.RemoveAll(entry => entry.EventName == eventName) > 0) storage.Save();
    }
}
