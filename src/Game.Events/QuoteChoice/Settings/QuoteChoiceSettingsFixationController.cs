/*
 * Records, under the event's id, the calendar's custom data and the rules in force, which the data
 * provider then prefers to the live config for as long as that run's id is stored.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("quote_choice_data")] public QuoteChoiceFixationSettingsData FixationSettingsData { get; set; } = new();
}

public sealed class QuoteChoiceFixationSettingsData
{
    /// <summary>
    /// Null makes the data provider use the live rules.
    /// </summary>
    [JsonProperty("remote_data")] public QuoteChoiceRemoteData? RemoteData { get; set; }
}

public sealed class QuoteChoiceSettingsFixationController(QuoteChoiceRemoteConfig config, EventScheduleRemoteConfig schedule)
    : BaseEventSettingsFixationController<QuoteChoiceSettingsFixationStorageData>(EEventCategory.QuoteChoice)
{
    /// <summary>
    /// An event that the schedule doesn't know gets empty custom data, which the data provider
    /// treats as blank and replaces with the stored JSON.
    /// </summary>
    protected override QuoteChoiceSettingsFixationStorageData GetDefaultSettings(string eventId) => new()
    {
        EventId = eventId,
        CustomData = schedule.GetEventById(eventId)?.CustomData ?? "",
        FixationSettingsData = new() { RemoteData = config.QuoteChoiceRemoteData },
    };

    protected override QuoteChoiceSettingsFixationStorageData? GetFirstStreamSettings(string eventId, string additionalSettings) => null;
}
