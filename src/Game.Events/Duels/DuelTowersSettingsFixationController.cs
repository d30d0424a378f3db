/*
 * Captures the settings of a duel run under its event id, so that they can be kept apart from the
 * live configuration. The controller builds the snapshot, and the two data classes give it its
 * JSON form.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("duels_data")] public DuelTowersFixationSettingsData? FixationSettingsData { get; set; }
}

public sealed class DuelTowersFixationSettingsData
{
    [JsonProperty("duels_remote_data")] public DuelTowersRemoteData? RemoteData { get; set; }
    [JsonProperty("bots_settings")] public List<DuelTowersBotSettings>? BotsSettings { get; set; }
}

public sealed class DuelTowersSettingsFixationController(DuelTowersRemoteConfig config, EventScheduleRemoteConfig schedule)
    : BaseEventSettingsFixationController<DuelTowersSettingsFixationStorageData>(EEventCategory.DuelTowers)
{
    /// <summary>
    /// An event missing from the schedule gets empty custom data. The list of bots is a new one,
    /// but its elements and RemoteData are the same objects the config holds.
    /// </summary>
    protected override DuelTowersSettingsFixationStorageData GetDefaultSettings(string eventId) => new()
    {
        EventId = eventId,
        CustomData = schedule.GetEventById(eventId)?.CustomData ?? "",
        FixationSettingsData = new() { RemoteData = config.RemoteData, BotsSettings = [.. config.BotSettings] },
    };

    protected override DuelTowersSettingsFixationStorageData? GetFirstStreamSettings(string eventId, string additionalSettings) => null;
}
