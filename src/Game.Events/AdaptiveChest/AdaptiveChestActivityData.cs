using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>A chain of runs: one from the calendar, and those that follow it. Dates are time stamps.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AdaptiveChestActivityData
{
    /// <summary>The last run ended with the chest opened.</summary>
    [MemoryPackOrder(0)] public bool IsPlayerWin { get; set; }

    /// <summary>That of the first run, which is the only one that the calendar knows.</summary>
    [MemoryPackOrder(1)] public string StartId { get; set; } = "";

    [MemoryPackOrder(2)] public string StartName { get; set; } = "";

    /// <summary>How many runs have begun.</summary>
    [MemoryPackOrder(3)] public int ActivityCount { get; set; }

    [HappenedAt, MemoryPackOrder(4)] public StoredTimestamp ActivityStartDate { get; set; }
    [DueAt, MemoryPackOrder(5)] public StoredTimestamp RestartDate { get; set; }

    /// <summary>It waits for its next run.</summary>
    [MemoryPackOrder(6)] public bool CanRestart { get; set; }

    /// <summary>The chain has begun, and is not over.</summary>
    [MemoryPackOrder(7)] public bool HasStarted { get; set; }
}
