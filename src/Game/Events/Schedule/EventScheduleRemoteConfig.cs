using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

/// <summary>The calendar of all events, and who may take part.</summary>
public sealed class EventScheduleRemoteConfig : RemoteConfig
{
    [RemoteBoolFieldGrowthbook("event_is_available")] public bool IsEventAvailable = true;

    /// <summary>So many levels are completed before the first event.</summary>
    [RemoteIntFieldGrowthbook("event_level_to_available")] public int LevelToAvailable = 6;

    [Schedule("list_regular")] public List<EventScheduleData> EventScheduleDataListRegular = [];
    [Schedule("list_thematics")] public List<EventScheduleData> EventScheduleDataListThematics = [];
    [Schedule("list_tournament")] public List<EventScheduleData> EventScheduleDataListTournament = [];
    [Schedule("list_regatta")] public List<EventScheduleData> EventScheduleDataListRegatta = [];
    [Schedule("list_streak_tournament")] public List<EventScheduleData> EventScheduleDataListStreakTournament = [];
    [Schedule("list_fireworks")] public List<EventScheduleData> EventScheduleDataListFireworks = [];
    [Schedule("list_solitaire")] public List<EventScheduleData> EventScheduleDataListSolitaire = [];
    [Schedule("list_chest")] public List<EventScheduleData> EventScheduleDataListChest = [];
    [Schedule("list_adaptive_chest")] public List<EventScheduleData> EventScheduleDataListAdaptiveChest = [];
    [Schedule("list_album")] public List<EventScheduleData> EventScheduleDataListAlbum = [];
    [Schedule("list_thematic_for_currency")] public List<EventScheduleData> EventScheduleDataListThematicForCurrency = [];
    [Schedule("duel_towers")] public List<EventScheduleData> EventScheduleDataListDuelTowers = [];
    [Schedule("words_excavation")] public List<EventScheduleData> EventScheduleDataListWordsExcavation = [];
    [Schedule("quote_choice")] public List<EventScheduleData> EventScheduleDataListQuoteChoice = [];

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

    /// <summary>Marks a list of the calendar. One with a null in the place of a name or an id is no list.</summary>
    sealed class ScheduleAttribute(string key)
        : AbstractRemoteJSONField($"event_schedule_data_{key}", typeof(List<EventScheduleData>), applySuffix: false), IGrowthbookRemoteField
    {
        static readonly char[] s_neverInNames = ['\0', '/', '\\'];

        public override bool TryParse(string text, out object? value)
        {
            if (!base.TryParse(text, out value) || value is not List<EventScheduleData> entries || entries.Exists(entry => entry is { EventName: null } or { EventId: null })) return false;
            // Events have folders of their names.
            var count = entries.RemoveAll(entry => entry.EventName is "" or "." or ".." || entry.EventName.IndexOfAny(s_neverInNames) >= 0);
            if (count > 0) Log.Warning($"{count} entries of {Name} have no name that an event can have, and are left out.");
            return true;
        }
    }
}

public sealed class ThematicsEventBundleLoaderData
{
    /// <summary>So many days before an event its bundle is fetched.</summary>
    [JsonProperty("days_before_load_bundle")] public int DaysBeforeLoadBundle { get; set; }

    [JsonProperty("server_path_to_bundles")] public string PathToBundles { get; set; } = "";
}
