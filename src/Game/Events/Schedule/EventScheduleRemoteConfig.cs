using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

/// <summary>The calendar of all events, and who may take part.</summary>
public sealed class EventScheduleRemoteConfig : RemoteConfig
{
    [RemoteBoolFieldGrowthbook("event_is_available")] public bool IsEventAvailable = true;

    /// <summary>So many levels are completed before the first event.</summary>
    [RemoteIntFieldGrowthbook("event_level_to_available")] public int LevelToAvailable = 6;

    [EventRuns("list_regular")] public List<EventScheduleData> EventScheduleDataListRegular = [];
    [EventRuns("list_thematics")] public List<EventScheduleData> EventScheduleDataListThematics = [];
    [EventRuns("list_tournament")] public List<EventScheduleData> EventScheduleDataListTournament = [];
    [EventRuns("list_regatta")] public List<EventScheduleData> EventScheduleDataListRegatta = [];
    [EventRuns("list_streak_tournament")] public List<EventScheduleData> EventScheduleDataListStreakTournament = [];
    [EventRuns("list_fireworks")] public List<EventScheduleData> EventScheduleDataListFireworks = [];
    [EventRuns("list_solitaire")] public List<EventScheduleData> EventScheduleDataListSolitaire = [];
    [EventRuns("list_chest")] public List<EventScheduleData> EventScheduleDataListChest = [];
    [EventRuns("list_adaptive_chest")] public List<EventScheduleData> EventScheduleDataListAdaptiveChest = [];
    [EventRuns("list_album")] public List<EventScheduleData> EventScheduleDataListAlbum = [];
    [EventRuns("list_thematic_for_currency")] public List<EventScheduleData> EventScheduleDataListThematicForCurrency = [];
    [EventRuns("duel_towers")] public List<EventScheduleData> EventScheduleDataListDuelTowers = [];
    [EventRuns("words_excavation")] public List<EventScheduleData> EventScheduleDataListWordsExcavation = [];
    [EventRuns("quote_choice")] public List<EventScheduleData> EventScheduleDataListQuoteChoice = [];

    [RemoteBoolFieldGrowthbook("first_user_event_is_available")] public bool IsFirstUserEventAvailable = true;

    /// <summary>What a new player begins with. Its end is a number of days.</summary>
    [RemoteJSONFieldGrowthbook("new_user_first_event_data", typeof(EventScheduleData))] public EventScheduleData? FirstEventData;

    /// <summary>These wait until that first event is over.</summary>
    public List<EEventCategory> FirstUserLockedCategories = [];

    /// <summary>What the currency of a level is worth to a player who watches a video for it.</summary>
    [RemoteIntFieldGrowthbook("extra_event_currency_multiplier")] public int ExtraEventCurrencyMultiplier = 3;

    /// <summary>An event that is taken from the calendar ends for those who have joined, too.</summary>
    [RemoteBoolFieldGrowthbook("enable_event_completion_when_not_on_calendar")] public bool EnableEventCompletionWhenNotOnCalendar;

    [RemoteJSONFieldGrowthbook("thematics_event_bundle_loader_data", typeof(ThematicsEventBundleLoaderData))]
    public ThematicsEventBundleLoaderData ThematicsEventBundleLoaderData = new();

    [RemoteJSONFieldGrowthbook("thematic_for_currency_event_bundle_loader_data", typeof(ThematicsEventBundleLoaderData))]
    public ThematicsEventBundleLoaderData ThematicForCurrencyEventBundleLoaderData = new();

    /// <summary>The modes on whose boards currency lies.</summary>
    public List<ELevelMode> RegularCurrencyGeneratedModes = [];

    [Inject(Optional = true)] EventCategories? Categories { get; set; }

    List<EventScheduleData> m_calendar = [];
    readonly Dictionary<string, EventScheduleData> m_byId = [];

    /// <summary>Puts the calendar together anew, after its lists have changed.</summary>
    public void ValidateConfig()
    {
        m_calendar =
        [
            .. EventScheduleDataListRegular, .. EventScheduleDataListThematics, .. EventScheduleDataListTournament,
            .. EventScheduleDataListRegatta, .. EventScheduleDataListStreakTournament, .. EventScheduleDataListFireworks,
            .. EventScheduleDataListSolitaire, .. EventScheduleDataListChest, .. EventScheduleDataListAdaptiveChest,
            .. EventScheduleDataListAlbum, .. EventScheduleDataListThematicForCurrency, .. EventScheduleDataListDuelTowers,
            .. EventScheduleDataListQuoteChoice, .. EventScheduleDataListWordsExcavation,
            .. Categories?.All.SelectMany(definition => Categories.GetCalendar(definition.Category)) ?? [],
        ];
        m_byId.Clear();
        foreach (var entry in m_calendar) m_byId.TryAdd(entry.EventId, entry);
    }

    public IReadOnlyList<EventScheduleData> GetScheduleDataList()
    {
        if (m_calendar.Count == 0) ValidateConfig();
        return m_calendar;
    }

    /// <summary>The first of the calendar with an id, or the first event of new players.</summary>
    public EventScheduleData? GetEventById(string eventId)
    {
        GetScheduleDataList();
        return m_byId.GetValueOrDefault(eventId) ?? (FirstEventData?.EventId == eventId ? FirstEventData : null);
    }
}

public sealed class ThematicsEventBundleLoaderData
{
    /// <summary>So many days before an event its bundle is fetched.</summary>
    [JsonProperty("days_before_load_bundle")] public int DaysBeforeLoadBundle { get; set; }

    [JsonProperty("server_path_to_bundles")] public string PathToBundles { get; set; } = "";
}
