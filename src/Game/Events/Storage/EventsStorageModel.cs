/*
 * Gives access to the player's saved events, and keeps running ones sorted by priority. AddEvent
 * numbers, sorts and saves in one go, while SortEvents alone doesn't save. Queries by id go
 * through FindRunning, where an id on the completed list counts as not running even if its entry
 * is still among Events.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

[StoredAs("Project.SourceCode.EventsModule.Data.EventsStorageModel")]
public sealed class EventsStorageModel : BinaryDataModel<EventsStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    [Inject] EventSettingsConfig Settings { get; set; } = null!;

    /// <summary>Whoever ended the game on an invitation is invited again: it may have come up just then.</summary>
    public override object Persistence
    {
        get => base.Persistence;
        set
        {
            base.Persistence = value;
            foreach (var data in Data.Events.Where(static data => data.IsBeingTold)) (data.IsFirstStart, data.IsBeingTold) = (true, false);
        }
    }

    public void AddEvent(EventStorageData data)
    {
        // The counter is only read here, not raised.
        data.EventNumber = Data.StartedEventsNumber;
        Data.Events.Add(data);
        SortEvents();
        Save();
    }

    /// <summary>
    /// Ascending and stable: priorities 5, -1, 2 become -1, 2, 5, where -1 is what a name unknown
    /// to the settings gets. The list is replaced, so a reference to the former one goes stale.
    /// </summary>
    public void SortEvents() => Data.Events = [.. Data.Events.OrderBy(data => Settings.GetEventPriority(data.EventName))];

    /// <summary>The player has read what the event is about.</summary>
    public void MarkAsExplained(string eventName)
    {
        if (Data.StartedEventNamesList.Contains(eventName)) return;
        Data.StartedEventNamesList.Add(eventName);
        Save();
    }

    /// <summary>It is over, or its goal is reached.</summary>
    public bool IsEventCompleted(string eventId) => Data.CompletedEvents.Contains(eventId) || IsEventMarkedAsCompleted(eventId);

    /// <summary>
    /// Unlike its namesake in EventsStorage, leaves out events that wait in EventsToStart.
    /// </summary>
    public bool IsEventStarted(string eventId) => FindRunning(eventId) is not null;
    public bool IsEventMarkedAsCompleted(string eventId) => FindRunning(eventId) is { IsCompleted: true };

    EventStorageData? FindRunning(string eventId) => Data.CompletedEvents.Contains(eventId) ? null : Data.Events.Find(data => data.EventId == eventId);
}
