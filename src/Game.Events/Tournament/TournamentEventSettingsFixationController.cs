/*
 * Records the settings for an event id, so that TournamentProvider can go on reading them when the
 * remote config changes.
 */
using Newtonsoft.Json;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

public sealed class TournamentEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("remote_data")] public TournamentRemoteData? RemoteData { get; set; }
}

public sealed class TournamentEventSettingsFixationController(TournamentRemoteConfig config, BotsProvider bots)
    : BaseEventSettingsFixationController<TournamentEventSettingsFixationStorageData>(EEventCategory.Tournament)
{
    protected override TournamentEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        new() { EventId = eventId, RemoteData = config.CreateRemoteData(bots) };

    protected override TournamentEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings)
    {
        var data = Deserialize<TournamentRemoteData>(additionalSettings);
        // Settings given as text count as switched on, whatever they say. If the text yields no
        // data, RemoteData stays null and TournamentProvider falls back to the present config.
        data?.IsTournamentEnabled = true;
        return new() { EventId = eventId, RemoteData = data };
    }
}
