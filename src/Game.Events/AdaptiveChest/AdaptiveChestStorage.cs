using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>The chest that comes again, and whose reward follows what the player does while it is being filled.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AdaptiveChestStorage
{
    /// <summary>Empty between runs.</summary>
    [MemoryPackOrder(0)] public string CurrentEventId { get; set; } = "";

    [MemoryPackOrder(1)] public AdaptiveChestActivityData ActivityData { get; set; } = new();

    // Of the present run.
    [MemoryPackOrder(2)] public int WatchRwHintCount { get; set; }
    [MemoryPackOrder(3)] public int WatchRwReviveCount { get; set; }
    [MemoryPackOrder(4)] public int WatchRwWinCount { get; set; }
    [MemoryPackOrder(5)] public int UsedHintsCount { get; set; }
}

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

    [HappenedAt, MemoryPackOrder(4)] public int ActivityStartDate { get; set; }
    [DueAt, MemoryPackOrder(5)] public int RestartDate { get; set; }

    /// <summary>It waits for its next run.</summary>
    [MemoryPackOrder(6)] public bool CanRestart { get; set; }

    /// <summary>The chain has begun, and is not over.</summary>
    [MemoryPackOrder(7)] public bool HasStarted { get; set; }
}

[StoredAs("Project.SourceCode.EventsModule.AdaptiveChest.AdaptiveChestStorageModel")]
public sealed class AdaptiveChestStorageModel : BinaryDataModel<AdaptiveChestStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public AdaptiveChestActivityData ActivityData => Data.ActivityData;

    /// <summary>Forgets the run, not its chain. Not saved yet.</summary>
    public void ResetData()
    {
        Data.CurrentEventId = "";
        Data.WatchRwHintCount = Data.WatchRwReviveCount = Data.WatchRwWinCount = Data.UsedHintsCount = 0;
    }
}
