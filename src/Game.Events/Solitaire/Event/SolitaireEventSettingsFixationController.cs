using Newtonsoft.Json;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitairesEventSettingsFixationStorageData : ThematicsEventSettingsFixationStorageData
{
    [JsonProperty("solitaire_remote_data")] public override ThematicsEventRemoteData? RemoteData { get; set; }
}

public sealed class SolitaireEventSettingsFixationController(SolitaireDataProvider dataProvider, EventScheduleRemoteConfig schedule)
    : BaseEventSettingsFixationController<SolitairesEventSettingsFixationStorageData>(EEventCategory.Solitaire)
{
    protected override SolitairesEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        Of(eventId, dataProvider.GetRemoteLevelsData(GetEventName(eventId), GetEventVersion(eventId)));

    protected override SolitairesEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings) =>
        Of(eventId, Deserialize<ThematicsEventRemoteData>(additionalSettings));

    SolitairesEventSettingsFixationStorageData Of(string eventId, ThematicsEventRemoteData? data) =>
        new() { EventId = eventId, EventName = GetEventName(eventId), RemoteData = data, CustomData = schedule.GetEventById(eventId)?.CustomData };
}
