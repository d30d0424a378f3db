using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

public sealed class WeeklyTournamentRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("weekly_tournament_remote_data", typeof(WeeklyTournamentRemoteData))] public WeeklyTournamentRemoteData RemoteData = new();

    /// <summary>How many letters a level is taken to hide when nothing better is known.</summary>
    [RemoteIntFieldGrowthbook("wt_encrypted_rezezad_ref_value")] public int DecryptedCharactersRefValue;
}
