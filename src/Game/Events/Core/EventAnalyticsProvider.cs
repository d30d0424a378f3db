/*
 * Turns the stored state of a run into analytics reports. Those for an opened panel and a started
 * run carry the goal, looked up in the schedule, while the completion report carries what was
 * collected and lets the event's category add entries of its own. All three take their parameters
 * from one shared method; chapter reports hold only an id and a number.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Events;

/// <summary>Reports the life of events.</summary>
public sealed class EventAnalyticsProvider(
    IAnalytics analytics, EventsStorageModel storage, EventScheduleRemoteConfig schedule, EventCurrencyProcessor currencyProcessor,
    IEventSettingFixation fixation, EventSettingsConfig settings, EventCategories categories, Container container)
{
    public void SendEventPanelOpened(EventStorageData data) => Send("game_open_event_window", data, GetGoal(data));
    public void SendGameEventStart(EventStorageData data) => Send("game_start_event", data, GetGoal(data));

    public void SendGameEventComplete(EventStorageData data)
    {
        // A number below zero is replaced by the count of started events and stays in the run.
        // This has to come before Describe, which copies it into the parameters.
        if (data.EventNumber < 0) data.EventNumber = storage.Data.StartedEventsNumber;
        var parameters = Describe(data, data.AllCollectedCurrency);
        // The category changes the very dictionary that is sent next, so it must be called before
        // the report goes out.
        categories[settings.GetEventCategory(data.EventName)].Report?.Invoke(container, data, parameters);
        analytics.CustomEvent("game_complete_event", parameters);
    }

    public void SendThematicsEventChapterStartedEvent(string eventId, int chapterNumber) => Send("game_start_chapter", eventId, chapterNumber);
    public void SendThematicsEventChapterCompletedEvent(string eventId, int chapterNumber) => Send("game_complete_chapter", eventId, chapterNumber);

    public string GetEventVersion(string eventName, string eventId) =>
        fixation.GetEventSettingsFixationController(settings.GetEventCategory(eventName))?.GetEventVersion(eventId) ?? "";

    public string GetPriorityRewardId(string eventId) => schedule.GetEventById(eventId)?.PriorityAward ?? "";

    /// <summary>
    /// An id that the schedule doesn't know gives a goal of 0, because the processor answers 0 for
    /// a null entry.
    /// </summary>
    int GetGoal(EventStorageData data) => currencyProcessor.GetFinalMaxCurrency(schedule.GetEventById(data.EventId));

    void Send(string name, string eventId, int chapterNumber) =>
        analytics.CustomEvent(name, new() { ["event_id"] = eventId, ["chapter_number"] = chapterNumber });

    void Send(string name, EventStorageData data, int currency) => analytics.CustomEvent(name, Describe(data, currency));

    Dictionary<string, object?> Describe(EventStorageData data, int currency) => new()
    {
        ["event_id"] = data.EventId,
        ["events_type"] = data.EventName,
        ["start_date_time"] = $"{data.StartDateTime:yyyy-MM-dd}",
        ["end_date_time"] = $"{data.EndDateTime:yyyy-MM-dd}",
        ["event_currency"] = currency,
        ["priority_award"] = GetPriorityRewardId(data.EventId),
        ["event_number"] = data.EventNumber,
        ["event_version"] = GetEventVersion(data.EventName, data.EventId),
        ["event_style"] = data.StyleId,
    };
}
