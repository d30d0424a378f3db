/*
 * Records the settings under which a streak tournament begins. The provider looks the record up by
 * event id and prefers it to the current config.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("remote_data")] public StreakTournamentRemoteData? RemoteData { get; set; }
}

public sealed class StreakTournamentEventSettingsFixationController(StreakTournamentRemoteConfig config)
    : BaseEventSettingsFixationController<StreakTournamentEventSettingsFixationStorageData>(EEventCategory.StreakTournament)
{
    protected override StreakTournamentEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        new() { EventId = eventId, RemoteData = config.RemoteData };

    protected override StreakTournamentEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings)
    {
        var data = Deserialize<StreakTournamentRemoteData>(additionalSettings);
        // These three override what was sent: enabled, open from zero completed levels, and
        // without restarts. If nothing could be read, RemoteData stays null and the provider falls
        // back to the current config.
        if (data is not null) (data.IsStreakTournamentEnabled, data.MinCompletedLevels, data.RestartCount) = (true, 0, 0);
        return new() { EventId = eventId, RemoteData = data };
    }
}
