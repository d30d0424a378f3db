/*
 * Holds the league settings in a form that MemoryPack can store; the order numbers identify the
 * fields in saved data, so keep the old ones and give new fields unused numbers.
 */
using MemoryPack;

namespace Zarnock.Game.Events.Leagues;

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
