using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventSettingsFixationController(ThematicsEventRemoteConfig config)
    : BaseEventSettingsFixationController<ThematicsEventSettingsFixationStorageData>(EEventCategory.Thematic)
{
    protected override ThematicsEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        Of(eventId, config.GetData(GetEventName(eventId), GetEventVersion(eventId)));

    protected override ThematicsEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings) =>
        Of(eventId, Deserialize<ThematicsEventRemoteData>(additionalSettings));

    ThematicsEventSettingsFixationStorageData Of(string eventId, ThematicsEventRemoteData? data) =>
        new() { EventId = eventId, EventName = GetEventName(eventId), RemoteData = data };
}
