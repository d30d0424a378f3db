using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>The player's events. Each is first among those to start, then among those that run, and ends as an id among the completed.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventsStorage
{
    /// <summary>Those that run, the lowest priority first.</summary>
    [MemoryPackOrder(0)] public List<EventStorageData> Events { get; set; } = [];

    [MemoryPackOrder(1)] public List<SpecialEventStorageData> SpecialEventsData { get; set; } = [];
    [MemoryPackOrder(2)] public List<string> CompletedEvents { get; set; } = [];

    /// <summary>Stands in for the next in old saves.</summary>
    [MemoryPackOrder(3)] public List<EEventsType> StartedEventTypes { get; set; } = [];

    /// <summary>Events that have been explained to the player.</summary>
    [MemoryPackOrder(4)] public List<string> StartedEventNamesList { get; set; } = [];

    [MemoryPackOrder(5)] public FirstEventStorageData FirstEventStorageData { get; set; } = new();

    /// <summary>When the player had first come far enough for events.</summary>
    [HappenedAt, MemoryPackOrder(6)] public DateTime DateStartEvents { get; set; }

    [MemoryPackOrder(7)] public int StartedEventsNumber { get; set; }
    [MemoryPackOrder(8)] public int DebugEventsStartedCount { get; set; }

    /// <summary>They start when their panel is shown.</summary>
    [MemoryPackOrder(9)] public List<EventStorageData> EventsToStart { get; set; } = [];

    /// <summary>Runs that are due although the calendar doesn't know them.</summary>
    [MemoryPackOrder(10)] public List<EventScheduleData> ForceScheduleEventsList { get; set; } = [];

    /// <summary>The rewards chosen for runs that can't start yet, by their ids.</summary>
    [MemoryPackOrder(11)] public Dictionary<string, string> EventRewardsDictionary { get; set; } = [];

    /// <summary>Those of the completed that ended when the calendar had them no more, or not yet.</summary>
    [MemoryPackOrder(12)] public List<string> EndedOutOfDays { get; set; } = [];

    /// <summary>It runs, or waits for its panel.</summary>
    public bool IsEventStarted(string eventId) => Events.Concat(EventsToStart).Any(data => data.EventId == eventId);

    public EventStorageData? GetEvent(string eventName) => Events.Find(data => data.EventName == eventName);
    public SpecialEventStorageData? GetSpecialEventData(string eventId) => SpecialEventsData.Find(data => data.EventId == eventId);

    public void TryAddCurrency(string levelId, string eventName, int count) => GetEvent(eventName)?.TryAddCurrency(levelId, count);
    public bool ResetCurrency(string levelId) => Events.Count(data => data.ResetCurrency(levelId)) > 0;
    public void AddClaimedCurrency(string levelId, int multiplier) => Events.ForEach(data => data.AddClaimedCurrency(levelId, multiplier));
    public int GetClaimedCurrency(string eventName, string levelId) => GetEvent(eventName)?.GetClaimedCurrency(levelId) ?? 0;
    public List<int> GetMaxClaimedCurrency(string eventName, string levelId) => GetEvent(eventName)?.GetMaxClaimedCurrency(levelId) ?? [];

    public void SetMaxClaimedCurrency(string eventName, string levelId, List<int> counts) =>
        Named(eventName).ForEach(data => data.SetMaxClaimedCurrency(levelId, counts));

    public void AddCounterCurrency(string eventName, int count) => Named(eventName).ForEach(data => data.AddCounterCurrency(count));
    public int GetAnalyticsCurrentCurrencyCount(string eventName) => GetEvent(eventName)?.GetAnalyticsCurrentCurrencyCount() ?? 0;

    public void RemoveEvent(EventStorageData data) => Events.Remove(data);

    public void CompleteEvent(EventStorageData data)
    {
        if (!CompletedEvents.Contains(data.EventId)) CompletedEvents.Add(data.EventId);
    }

    /// <summary>It may begin anew.</summary>
    public void TakeBack(string eventId)
    {
        EndedOutOfDays.RemoveAll(id => id == eventId);
        CompletedEvents.Remove(eventId);
    }

    List<EventStorageData> Named(string eventName) => Events.FindAll(data => data.EventName == eventName);
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class FirstEventStorageData
{
    /// <summary>Empty until a new player's first event is handed out.</summary>
    [MemoryPackOrder(0)] public string EventId { get; set; } = "";

    [MemoryPackOrder(1)] public bool SkipNewUserFirstEvent { get; set; }
}
