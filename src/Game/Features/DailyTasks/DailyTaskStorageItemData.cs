/*
 * Holds what a task asks for and its progress twice, as collected and as last shown, so that a
 * display can move from one to the other and then call ApplyPreviousCollected.
 */
using MemoryPack;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>How far one task is.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DailyTaskStorageItemData
{
    [MemoryPackOrder(0)] public DailyTaskItemData TargetTask { get; set; } = new();

    /// <summary>What the menu showed last.</summary>
    [MemoryPackOrder(1)] public int CurrentDisplayCollected { get; set; }
    [MemoryPackOrder(2)] public int CurrentCollected { get; set; }
    [MemoryPackOrder(3)] public int MaxCollected { get; set; }

    /// <summary>
    /// The cast comes before the division: 2 of 5 gives 0.4, where whole numbers would give 0.
    /// </summary>
    public float GetCurrentProgress() => (float)CurrentCollected / MaxCollected;
    public float GetPreviousProgress() => (float)CurrentDisplayCollected / MaxCollected;
    public int GetCollectedDifference() => CurrentCollected - CurrentDisplayCollected;
    public void ApplyPreviousCollected() => CurrentDisplayCollected = CurrentCollected;
}
