using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentRemoteConfig : RemoteConfig
{
    /// <summary>How many wins in a row win the tournament.</summary>
    public const int StreakCountToComplete = 10;

    /// <summary>With this win the last of the crowd drop out.</summary>
    public const int RegularBotsStreakMax = 8;

    /// <summary>How many of the crowd drop out with an earlier win; the upper end is left out.</summary>
    public static readonly Vector2Int DecreaseRegularBotsPerLevelRange = new(1, 22);

    [RemoteJSONFieldGrowthbook("streak_tournament_remote_data", typeof(StreakTournamentRemoteData))] public StreakTournamentRemoteData RemoteData = new();
}
