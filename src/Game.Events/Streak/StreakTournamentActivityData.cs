using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Streak;

/// <summary>The tournaments of one day. Times are timestamps in UTC.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class StreakTournamentActivityData
{
    [MemoryPackOrder(0)] public bool IsPlayerWin { get; set; }

    /// <summary>The player was told how the last one ended.</summary>
    [MemoryPackOrder(1)] public bool IsEventFinished { get; set; }

    /// <summary>The id of the day's first. The others take their ids and their colours from it.</summary>
    [MemoryPackOrder(2)] public string StartId { get; set; } = "";

    [MemoryPackOrder(3)] public string StartName { get; set; } = "";

    /// <summary>How many have begun.</summary>
    [MemoryPackOrder(4)] public int ActivityCount { get; set; }

    [HappenedAt, MemoryPackOrder(5)] public StoredTimestamp ActivityStartDate { get; set; }

    /// <summary>When the running one began, unless it is the first; after its end, when the next may.</summary>
    [DueAt, MemoryPackOrder(6)] public StoredTimestamp RestartDate { get; set; }

    [MemoryPackOrder(7)] public bool CanRestart { get; set; }
}
