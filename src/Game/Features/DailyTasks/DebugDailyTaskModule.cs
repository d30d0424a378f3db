/*
 * Pushes the live tasks forward through IncreaseTaskCurrentValue, so that their own events book
 * the results in DailyTaskModule, and then fires a signal for the menu. Replacing a task changes
 * its record instead and has the live list built anew.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Does tasks for a tester, who sees it on the menu at once.</summary>
public interface IDebugDailyTaskModule
{
    void AddTaskProgress(EDailyTaskType type, int amount);
    void CompleteCurrentTask(EDailyTaskType type);
    void CompleteCurrentTasks();
    void CompleteDaily();
    bool TryReplaceActiveTask(int index, DailyTaskItemData item);
}

public sealed class DebugDailyTaskModule(DailyTaskModule module, DailyTaskProvider provider, DailyTaskGenerator generator, DailyTaskStorageModel storageModel, SignalBus signalBus)
    : IDebugDailyTaskModule
{
    /// <summary>
    /// Reading this creates the current tasks if there are none; while the feature is off or locked
    /// it is empty, and the actions find nothing to change.
    /// </summary>
    IReadOnlyList<BaseDailyTaskBehavior> Tasks => provider.IsDailyTaskEnabledAndUnlocked ? module.GetCurrentTasks() : [];

    public void AddTaskProgress(EDailyTaskType type, int amount)
    {
        Tasks.FirstOrDefault(task => task.DailyTaskType == type)?.IncreaseTaskCurrentValue(amount);
        signalBus.TryFire(new DailyTaskProgressUpdatedSignal());
    }

    public void CompleteCurrentTask(EDailyTaskType type) => AddTaskProgress(type, int.MaxValue);

    public void CompleteCurrentTasks()
    {
        CompleteTier();
        signalBus.TryFire(new DailyTaskProgressUpdatedSignal());
    }

    public void CompleteDaily()
    {
        // From tier 1 this completes tiers 1, 2 and 3 in turn; in the last, NeedIncreaseTier is
        // false and the loop ends.
        for (CompleteTier(); module.NeedIncreaseTier; CompleteTier()) module.TryGenerateNextTasks();
        signalBus.TryFire(new DailyTasksUpdatedSignal());
    }

    public bool TryReplaceActiveTask(int index, DailyTaskItemData item)
    {
        if (index >= Tasks.Count || generator.GenerateNewTask(item, index) is null) return false;
        // Counts on the generator having put the new record at the index, which moves the old one
        // up: for index 1, the old one is now at 2.
        storageModel.Data.CurrentTasks.RemoveAt(index + 1);
        storageModel.Save();
        module.ClearCurrentTaskBehaviourList();
        module.GetCurrentTasks();
        signalBus.TryFire(new DailyTasksUpdatedSignal());
        return true;
    }

    void CompleteTier()
    {
        foreach (var task in Tasks) task.IncreaseTaskCurrentValue(int.MaxValue);
    }
}
