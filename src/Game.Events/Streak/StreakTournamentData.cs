using MemoryPack;

namespace Zarnock.Game.Events.Streak;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class StreakTournamentData
{
    /// <summary>None has ended yet.</summary>
    [MemoryPackOrder(0)] public bool IsFirstEventEver { get; set; } = true;

    [MemoryPackOrder(1)] public bool IsEventFailed { get; set; }

    /// <summary>Somebody dropped out with the last win but one.</summary>
    [MemoryPackOrder(2)] public bool IsPreLastEliminated { get; set; }

    /// <summary>The level is lost unless it is revived.</summary>
    [MemoryPackOrder(3)] public bool IsLevelFailed { get; set; }

    [MemoryPackOrder(4)] public bool IsInfoPanelShowed { get; set; }
    [MemoryPackOrder(5)] public bool IsMatchingPanelShowed { get; set; }

    // Only saves have these two.
    [MemoryPackOrder(6)] public bool FirstLaunchAnimationShowed { get; set; }
    [MemoryPackOrder(7)] public bool IsPlayerWinFinisherShowed { get; set; }

    /// <summary>Empty while none runs.</summary>
    [MemoryPackOrder(8)] public string TournamentId { get; set; } = "";

    [MemoryPackOrder(9)] public string TournamentName { get; set; } = "";

    /// <summary>Rivals who are still in.</summary>
    [MemoryPackOrder(10)] public int BotsCount { get; set; }

    /// <summary>Before the last win.</summary>
    [MemoryPackOrder(11)] public int PreviousBotsCount { get; set; }

    [MemoryPackOrder(12)] public int WinStreakCount { get; set; }

    /// <summary>Hints.</summary>
    [MemoryPackOrder(13)] public int BoosterUsedCount { get; set; }

    [MemoryPackOrder(14)] public StreakTournamentActivityData StreakTournamentActivityData { get; set; } = new();
}
