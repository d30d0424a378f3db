namespace Zarnock.Game.Events;

/// <summary>Where the game starts, finishes and finds its timed events. Unknown ids change nothing.</summary>
public interface IEventModule
{
    bool IsEventsAvailable();
    List<EventStorageData> GetCurrentEvents();
    EventStorageData? GetEventByName(string eventName);
    EventStorageData? GetEventById(string eventId);
    EventStorageData? GetEventByCategory(EEventCategory category);

    /// <summary>Lets an event run that was prepared.</summary>
    void StartEvent(string eventId);

    /// <summary>The player is told of an event just now: from then on, at the latest, it runs.</summary>
    /// <returns>Null for one that was called off while its invitation waited for its turn.</returns>
    EventStorageData? AnnounceEvent(string eventId);

    /// <param name="sendCompletedEvent">False where the analytics have been told already.</param>
    void FinishEvent(string eventId, bool sendCompletedEvent);

    /// <summary>The goal is reached; the event runs on.</summary>
    void MarkEventAsCompleted(string eventId);

    /// <summary>Has a run started that the calendar doesn't know.</summary>
    void AddForceStartEvent(EventScheduleData entry);

    void RemoveForceStartEvents(string eventName);
    List<EventScheduleData> GetActiveEventScheduleDataList();
}
