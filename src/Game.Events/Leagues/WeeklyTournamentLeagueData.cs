using MemoryPack;

namespace Zarnock.Game.Events.Leagues;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WeeklyTournamentLeagueData
{
    [MemoryPackOrder(0)] public string BotsCategoryName { get; set; } = "";

    /// <summary>The last place that goes up.</summary>
    [MemoryPackOrder(1)] public int PlaceToLeagueUp { get; set; }

    /// <summary>The first place that goes down.</summary>
    [MemoryPackOrder(2)] public int PlaceToLeagueDown { get; set; }
}
