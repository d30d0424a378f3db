/*
 * Holds the figures that are saved for a player: totals, times and streaks over all levels, and
 * separately the counts of one level in progress. MemoryPack finds members by their order numbers,
 * so a number that is already in saves must keep its meaning. Average, best time and longest
 * streak are stored results, which nothing here recalculates; StatisticsController brings them up
 * to date.
 */
using MemoryPack;

namespace Zarnock.Game.Meta;

/// <summary>What the player has done since the first start.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class Statistics
{
    [MemoryPackOrder(0)] public int LevelsCompleted { get; set; }
    [MemoryPackOrder(1)] public int LevelsCompletedOnFirstAttempt { get; set; }
    [MemoryPackOrder(2)] public int WordsCompleted { get; set; }
    [MemoryPackOrder(3)] public int CharactersCompleted { get; set; }
    [MemoryPackOrder(4)] public int EndlessLevelsCompleted { get; set; }
    [MemoryPackOrder(5)] public int MonthlyEventLevelsCompleted { get; set; }
    [MemoryPackOrder(6)] public int MonthlyEventBundlesCompleted { get; set; }
    [MemoryPackOrder(7)] public int ThematicsEventLevelsCompleted { get; set; }
    [MemoryPackOrder(8)] public int ThematicsEventChaptersCompleted { get; set; }

    // Only levels whose time counts. In seconds.
    [MemoryPackOrder(9)] public int LevelsCompletedWithTimer { get; set; }
    [MemoryPackOrder(10)] public float TotalTime { get; set; }
    /// <summary>
    /// Zero until a first level has been timed.
    /// </summary>
    [MemoryPackOrder(11)] public float BestLevelTime { get; set; }
    [MemoryPackOrder(12)] public float AverageTime { get; set; }
    /// <summary>
    /// Speaks of the latest timed level alone, since each timing overwrites it.
    /// </summary>
    [MemoryPackOrder(13)] public bool IsTimeRecord { get; set; }

    [MemoryPackOrder(14)] public int WinStreak { get; set; }
    [MemoryPackOrder(15)] public int MaxWinStreak { get; set; }
}

/// <summary>What the player found in a level that is not over yet.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class StatisticsLevelData
{
    /// <summary>
    /// While this is set, the counts are dropped at the next start; a revival takes it back.
    /// </summary>
    [MemoryPackOrder(0)] public bool IsLevelFailed { get; set; }
    [MemoryPackOrder(1)] public int OpenCharactersCount { get; set; }
    [MemoryPackOrder(2)] public int OpenWordsCount { get; set; }
}
