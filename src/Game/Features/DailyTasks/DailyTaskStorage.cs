using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.DailyTasks;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DailyTaskStorage
{
    /// <summary>−1 until it is first asked for.</summary>
    [MemoryPackOrder(0)] public int CurrentIQ { get; set; } = -1;

    /// <summary>What the counter showed last.</summary>
    [MemoryPackOrder(1)] public int CurrentDisplayIQ { get; set; } = -1;
    [MemoryPackOrder(2)] public bool IsUnlocked { get; set; }
    [MemoryPackOrder(3)] public List<DailyTaskStorageItemData> CurrentTasks { get; set; } = [];
    [MemoryPackOrder(4)] public int CurrentTier { get; set; } = 1;

    /// <summary>Today, in all tiers.</summary>
    [MemoryPackOrder(5)] public int CurrentCompletedTasks { get; set; }

    /// <summary>The day to which the tasks belong.</summary>
    [HappenedAt, MemoryPackOrder(6)] public DateTime LastShowTime { get; set; }

    // A beginner gets the same easy tasks every day, until the day after the first of them was done.
    [MemoryPackOrder(7)] public bool IsAnyFirstTaskCompleted { get; set; }
    [MemoryPackOrder(8)] public bool IsFirstTaskNeedIssued { get; set; } = true;

    /// <summary>Today's secret level was seen to open.</summary>
    [MemoryPackOrder(9)] public bool IsUnlockAnimationPlayed { get; set; }
    [MemoryPackOrder(10)] public List<EDailyTaskType> DailyTaskTypesIssued { get; set; } = [];

    /// <summary>The tasks themselves were seen to open, once and for all.</summary>
    [MemoryPackOrder(11)] public bool UnLockedAnimationPlayed { get; set; }
    [MemoryPackOrder(12)] public int TasksCompleted { get; set; }

    // Secret levels: how many were solved, which one was begun last, and how often.
    [MemoryPackOrder(13)] public int LevelsCompleted { get; set; }
    [MemoryPackOrder(14)] public string LevelId { get; set; } = "";
    [MemoryPackOrder(15)] public int AttemptsCount { get; set; }

    /// <summary>The level that stands in for today's, which could not be fetched.</summary>
    [MemoryPackOrder(16)] public string LocalLevelId { get; set; } = "";
    [MemoryPackOrder(17)] public DailyTaskCachedSettingsData? CachedSettings { get; set; }
}
