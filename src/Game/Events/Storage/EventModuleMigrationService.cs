/*
 * Moves events and rewards kept by EEventsType over to names, and fills in final currency goals
 * that are still negative. ProcessMigrate runs the steps over two stores, and saves a store only
 * if something in it changed. A second run finds the old fields emptied and leaves them alone.
 */
namespace Zarnock.Game.Events;

/// <summary>Brings the events of old saves into the present form.</summary>
public sealed class EventModuleMigrationService(
    EventsStorageModel events, RewardStorageModel rewards, EventCurrencyProcessor currencyProcessor, EventScheduleRemoteConfig schedule)
{
    public void ProcessMigrate()
    {
        // The single bar runs both steps; a double one would skip CheckFinalMaxCurrency whenever
        // the first had changed something.
        if (MigrateEventsStorageModel() | CheckFinalMaxCurrency()) events.Save();
        if (MigrateEventRewardsStorageModel()) rewards.Save();
    }

    bool MigrateEventsStorageModel()
    {
        var storage = events.Data;
        var nameless = storage.Events.Concat(storage.EventsToStart).Where(data => data is { EventType: not EEventsType.None, EventName: "" }).ToList();
        // Counted before the list is cleared below, or moved names would not be reported and
        // saved.
        var hasChanged = nameless.Count + storage.StartedEventTypes.Count > 0;
        storage.StartedEventNamesList.AddRange(storage.StartedEventTypes.Select(type => type.ToString()));
        storage.StartedEventTypes.Clear();
        foreach (var data in nameless) (data.EventName, data.EventType) = (data.EventType.ToString(), EEventsType.None);
        return hasChanged;
    }

    bool CheckFinalMaxCurrency()
    {
        // An event that the schedule doesn't know keeps its negative goal, and is tried again on
        // the next run.
        var unknown = events.Data.Events.FindAll(data => data.FinalMaxCurrency < 0 && schedule.GetEventById(data.EventId) is not null);
        foreach (var data in unknown) data.FinalMaxCurrency = currencyProcessor.GetFinalMaxCurrency(schedule.GetEventById(data.EventId));
        return unknown.Count > 0;
    }

    bool MigrateEventRewardsStorageModel()
    {
        var storage = rewards.Data;
        if (storage.ReceivedRewardId.Count + storage.LastRewardIdDictionary.Count == 0) return false;
        // Replaces a list already stored under the same name; the two are not merged.
        foreach (var (type, ids) in storage.ReceivedRewardId) storage.ReceivedRewardIdDictionary[type.ToString()] = ids;
        foreach (var (type, id) in storage.LastRewardIdDictionary) storage.SetLastRewardId(type.ToString(), id);
        storage.ReceivedRewardId.Clear();
        storage.LastRewardIdDictionary.Clear();
        return true;
    }
}
