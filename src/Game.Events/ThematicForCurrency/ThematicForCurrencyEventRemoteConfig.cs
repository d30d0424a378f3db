/*
 * Holds what the remote config says of these books and answers questions about it by event name.
 * The provider searches the list of forced finishes, and a book counts as available as long as no
 * entry names it. The event controller hands the configured data of a book to its shared base
 * class.
 */
using System.Diagnostics.CodeAnalysis;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The levels of the picture books whose levels are bought.</summary>
public sealed class ThematicForCurrencyEventRemoteConfig : RemoteConfig
{
    public string LevelFormat = ".txt";

    [RemoteStringFieldGrowthbook("thematic_for_currency_levels_loader_url")] public string LevelsLoaderUrl = "";

    [RemoteJSONFieldGrowthbook("thematic_for_currency_forced_finish_data", typeof(List<ForcedFinishEventData>))]
    public List<ForcedFinishEventData> ForcedFinishEventsList = [];

    [RemoteJSONFieldGrowthbook("thematic_for_currency_event_data_list", typeof(List<ThematicsEventRemoteData>))]
    internal List<ThematicsEventRemoteData> m_thematicEventData = [];

    public ThematicsEventRemoteData? GetData(string eventName, string runVersion = "") => ThematicsEventRemoteData.Find(m_thematicEventData, eventName, runVersion);
}

/// <summary>Knows the books that are taken away before their time.</summary>
public sealed class ThematicForCurrencyRemoteDataProvider(ThematicForCurrencyEventRemoteConfig config)
{
    /// <summary>
    /// Takes the first entry whose name is the same, upper and lower case included; a second entry
    /// for that event has no effect.
    /// </summary>
    public bool TryGetForcedFinishEventData(string eventName, [NotNullWhen(true)] out ForcedFinishEventData? data) =>
        (data = config.ForcedFinishEventsList.Find(entry => entry.EventName == eventName)) is not null;

    /// <summary>
    /// With one entry, for "a", "a" is not available and "b" is. The empty default list makes all
    /// events available.
    /// </summary>
    public bool IsEventAvailable(string eventName) => !TryGetForcedFinishEventData(eventName, out _);
}

public sealed class ThematicForCurrencyEventController(
    ThematicForCurrencyEventRemoteConfig config, ThematicForCurrencyEventStorageModel storage, EventsStorageModel eventsStorage,
    EventsModuleDataProvider events, IEventSettingFixation fixation)
    : BaseBookEventController(EEventCategory.ThematicForCurrency, ELevelMode.ThematicForCurrencyEvent, storage, eventsStorage, events, fixation)
{
    /// <summary>
    /// Asks without a run version, while the settings fixation passes the one it reads from the
    /// event id.
    /// </summary>
    protected override ThematicsEventRemoteData? GetConfiguredData(string eventName) => config.GetData(eventName);
}
