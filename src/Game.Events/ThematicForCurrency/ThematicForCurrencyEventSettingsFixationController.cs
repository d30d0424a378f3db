/*
 * Builds the settings that are kept for one event id: the book's remote data and the custom data
 * of its schedule entry. Both overrides end in Of and differ in where the remote data comes from,
 * the config or a JSON text.
 */
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyEventSettingsFixationStorageData : ThematicsEventSettingsFixationStorageData;

public sealed class ThematicForCurrencyEventSettingsFixationController(ThematicForCurrencyEventRemoteConfig config, EventScheduleRemoteConfig schedule)
    : BaseEventSettingsFixationController<ThematicForCurrencyEventSettingsFixationStorageData>(EEventCategory.ThematicForCurrency)
{
    protected override ThematicForCurrencyEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        Of(eventId, config.GetData(GetEventName(eventId), GetEventVersion(eventId)));

    protected override ThematicForCurrencyEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings) =>
        Of(eventId, Deserialize<ThematicsEventRemoteData>(additionalSettings));

    /// <summary>
    /// RemoteData is null if none was found, and CustomData is null if the schedule doesn't know
    /// the id. The record is made all the same.
    /// </summary>
    ThematicForCurrencyEventSettingsFixationStorageData Of(string eventId, ThematicsEventRemoteData? data) =>
        new() { EventId = eventId, EventName = GetEventName(eventId), RemoteData = data, CustomData = schedule.GetEventById(eventId)?.CustomData };
}
