using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

/// <summary>Tells which events run, and what the settings say about them.</summary>
public sealed class EventsModuleDataProvider(
    EventScheduleRemoteConfig schedule, EventSettingsConfig settings, EventsStorageModel storage, EventCategories categories, NoAdsProvider noAds)
{
    // Not in the constructor: it asks the modes of levels, and those ask for events.
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;

    public bool EnableEventCompletionWhenNotOnCalendar => schedule.EnableEventCompletionWhenNotOnCalendar;
    public int ExtraEventCurrencyMultiplier => schedule.ExtraEventCurrencyMultiplier;

    /// <summary>Who is rid of notices has at once what others read one for after a level.</summary>
    public int WinMultiplier => noAds.IsNoAds() ? ExtraEventCurrencyMultiplier : 1;

    public bool IsAnyEventInProgress() => storage.Loaded.Value && GetCurrentEvents().Count > 0;
    public bool IsAnyEventActive(EEventCategory category) => GetEventByCategory(category) is not null;

    /// <summary>The stored list itself.</summary>
    public List<EventStorageData> GetCurrentEvents() => storage.Data.Events;

    public List<EventStorageData> GetCurrentEvents(IReadOnlyList<EEventCategory> categories) =>
        GetCurrentEvents().FindAll(data => categories.Contains(GetEventCategory(data.EventName)));

    public EventStorageData? GetEventByName(string eventName) => storage.Data.GetEvent(eventName);
    public EventStorageData? GetEventById(string eventId) => GetCurrentEvents().Find(data => data.EventId == eventId);
    public EventStorageData? GetEventByCategory(EEventCategory category) => GetCurrentEvents([category]).FirstOrDefault();
    public List<EventStorageData> GetAllActiveCurrencyEvents() =>
        GetCurrentEvents().FindAll(data => categories[GetEventCategory(data.EventName)].HasTokens);

    /// <summary>One whose time is up only if no other runs.</summary>
    public EventStorageData? GetFirstCurrencyEvent() => GetAllActiveCurrencyEvents().OrderBy(static data => data.IsEventExpired()).FirstOrDefault();

    /// <summary>The one for which tokens are still made.</summary>
    public EventStorageData? GetRunningCurrencyEvent() => GetFirstCurrencyEvent() is { } data && !data.IsEventExpired() ? data : null;

    public List<EventStorageData> GetEventsListToStart() => storage.Data.EventsToStart;

    /// <summary>Also those that wait: an event keeps its place when it begins to run.</summary>
    public List<EventStorageData> GetAllInOrder() =>
        [.. GetEventsListToStart().Concat(GetCurrentEvents()).OrderBy(data => settings.GetEventPriority(data.EventName)).ThenBy(data => data.StartDateTime)
            .ThenBy(data => data.EventId)];

    /// <summary>The player hasn't been told of them yet. Some wait for that, others run since the first level of their days.</summary>
    public IEnumerable<EventStorageData> GetUnannouncedEvents() =>
        GetEventsListToStart().Concat(GetCurrentEvents().Where(static data => data.IsFirstStart && !data.IsEventExpired()));

    /// <summary>Those that the menu's popups tell of.</summary>
    public IEnumerable<EventStorageData> GetInvitations() => GetUnannouncedEvents().Where(data => !IsNextDay(data.EventId));

    /// <summary>The player had the run of the day before. Of an event that has one each day only the first is told; then its button says that there is another.</summary>
    public bool IsNextDay(string eventId) => schedule.GetEventById(eventId) is { } run && run.GetParsedEndTime() - run.GetParsedStartTime() <= TimeSpan.FromDays(1)
        && GetEventFromCalendarList().Any(before => before.EventName == run.EventName && before.GetParsedEndTime() == run.GetParsedStartTime()
            && (IsEventFinished(before.EventId) || IsEventStartedById(before.EventId)));

    public EventStorageData? GetEventToStartByName(string eventName) => GetEventsListToStart().Find(data => data.EventName == eventName);
    public IReadOnlyList<EventScheduleData> GetEventFromCalendarList() => schedule.GetScheduleDataList();

    public EventItemSettings? GetEventSettings(string eventName) => settings.GetEventItemSettings(eventName);
    public EEventCategory GetEventCategory(string eventName) => settings.GetEventCategory(eventName);
    public string GetTitleKey(string eventName) => settings.GetTitleKey(eventName);
    public string GetLocalizationKey(string eventName, string itemId) => settings.GetLocalizationKey(eventName, itemId);
    public IReadOnlyList<ELevelMode> GetRegularCurrencyGeneratedModes() => schedule.RegularCurrencyGeneratedModes;

    public bool IsEventStartedById(string eventId) => GetEventById(eventId) is not null;
    public bool IsEventStartedByName(string eventName) => GetEventByName(eventName) is not null;
    public bool IsEventFinished(string eventId) => storage.Data.CompletedEvents.Contains(eventId);
    public bool IsEventFirst(EventStorageData data) => schedule.FirstEventData?.EventId == data.EventId;
    public bool IsEventIgnoreSchedule(EventStorageData data) => data.StartByDebug || data.IgnoreSchelude || IsEventFirst(data);

    /// <summary>The calendar, or that of new players, still has it, or they have no say.</summary>
    public bool IsEventInCalendarList(EventStorageData data) =>
        IsEventIgnoreSchedule(data) || schedule.GetEventById(data.EventId) is not null || FirstStream.GetFirstStreamScheduleData(data.EventId) is not null;

    /// <summary>Another run of the same event is due by now. In a new player's first days the calendar waits, and has none.</summary>
    public bool IsNextRunOn(EventStorageData data) => !FirstStream.IsActiveAndEnabled() && GetEventFromCalendarList().Any(entry =>
        entry.EventName == data.EventName && entry.EventId != data.EventId && entry.IsScheduleOnDate() && !IsEventFinished(entry.EventId));

    public int GetAnalyticsCurrentCurrencyCount(string eventName) => storage.Data.GetAnalyticsCurrentCurrencyCount(eventName);
}
