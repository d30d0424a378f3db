using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventSettingsFixationController(
    ThematicsEventRemoteConfig config, EventScheduleRemoteConfig schedule, EventFirstStreamDataProvider firstStream)
    : BaseEventSettingsFixationController<ThematicsEventSettingsFixationStorageData>(EEventCategory.Thematic)
{
    /// <summary>
    /// The book of a new player's first days has other sayings than the next one of its name, which may follow within weeks. Without remote values it
    /// has no version, and so keeps what it has.
    /// </summary>
    public override string GetEventVersion(string eventId)
    {
        var (version, name) = (base.GetEventVersion(eventId), GetEventName(eventId));
        if (version != "0" || schedule.GetEventById(eventId) is not null) return version;
        var next = schedule.EventScheduleDataListThematics.Where(run => run.EventName == name && !run.IsClosedAt(firstStream.EndDateTime))
            .MinBy(run => run.GetParsedStartTime());
        return next?.EventVersion is { } taken && config.GetOtherData(name, taken) is { } book ? book.Version : "";
    }

    protected override ThematicsEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        Of(eventId, config.GetData(GetEventName(eventId), GetEventVersion(eventId)));

    protected override ThematicsEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings) =>
        Of(eventId, Deserialize<ThematicsEventRemoteData>(additionalSettings));

    ThematicsEventSettingsFixationStorageData Of(string eventId, ThematicsEventRemoteData? data) =>
        new() { EventId = eventId, EventName = GetEventName(eventId), RemoteData = data };
}
