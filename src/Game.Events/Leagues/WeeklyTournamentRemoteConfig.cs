using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

public sealed class WeeklyTournamentRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("weekly_tournament_remote_data", typeof(WeeklyTournamentRemoteData))] public WeeklyTournamentRemoteData RemoteData = new();

    /// <summary>How many letters a level is taken to hide when nothing better is known.</summary>
    [RemoteIntFieldGrowthbook("wt_encrypted_rezezad_ref_value")] public int DecryptedCharactersRefValue;
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record WeeklyTournamentRemoteData
{
    [MemoryPackOrder(0)] public bool IsEnabled { get; set; }
    [MemoryPackOrder(1)] public int CompletedLevelsToUnlock { get; set; } = 5;

    /// <summary>Before a combo multiplies it.</summary>
    [MemoryPackOrder(2)] public int ScorePerLetter { get; set; } = 1;

    /// <summary>The lowest first.</summary>
    [MemoryPackOrder(3)] public WeeklyTournamentLeagueData[]? LeaguesData { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WeeklyTournamentLeagueData
{
    [MemoryPackOrder(0)] public string BotsCategoryName { get; set; } = "";

    /// <summary>The last place that goes up.</summary>
    [MemoryPackOrder(1)] public int PlaceToLeagueUp { get; set; }

    /// <summary>The first place that goes down.</summary>
    [MemoryPackOrder(2)] public int PlaceToLeagueDown { get; set; }
}
