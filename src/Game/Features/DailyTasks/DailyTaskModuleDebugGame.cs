/*
 * Offers testers actions on the daily tasks in three groups, where the properties of a group hold
 * the input for its methods. The checks only build a behaviour from the typed text, while progress
 * and replacement go through IDebugDailyTaskModule and change the player's real tasks.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskModuleDebugGameController(Container container) : BaseModuleDebugController<DailyTaskModuleDebugGame>(container);

public sealed class DailyTaskModuleDebugGame : BaseModuleDebug
{
    const string Checks = "0. DAILY TASK. CHECKS", Progress = "1. DAILY TASK. PROGRESS", Replace = "2. DAILY TASK. REPLACE";
    /// <summary>
    /// Has the two values of BaseDailyTaskData; kinds of task with further values need those added
    /// to the text.
    /// </summary>
    const string ExampleTask = """{"count":5,"iq":1}""";

    [Inject] readonly DailyTaskBehaviorFactory m_factory = null!;
    [Inject] readonly IDebugDailyTaskModule m_module = null!;
    [Inject] readonly DailyTaskStorageModel m_storageModel = null!;

    [Category(Checks), Sort(0)] public EDailyTaskType DailyTaskType { get; set; }
    [Category(Checks), Sort(1)] public string DailyTaskTarget { get; set; } = ExampleTask;
    [Category(Progress), Sort(0)] public EDailyTaskType DailyTaskAddType { get; set; }
    [Category(Progress), Sort(1)] public int DailyTaskAddCount { get; set; } = 1;

    [Category(Replace), Sort(0)]
    public int SelectedTaskIndex
    {
        get;
        set
        {
            // The limit is taken when the value is set, not when the list changes later. With no
            // tasks, any value becomes 0.
            field = Math.Clamp(value, 0, m_storageModel.Data.CurrentTasks.Count);
            OnPropertyChanged();
        }
    }

    /// <summary>
    /// Empty when the index has no record, as before the first tasks are made.
    /// </summary>
    [Category(Replace), Sort(1)] public string SelectedTaskType => $"{m_storageModel.Data.CurrentTasks.ElementAtOrDefault(SelectedTaskIndex)?.TargetTask.DailyTaskType}";
    [Category(Replace), Sort(2)] public EDailyTaskType TargetTaskType { get; set; }
    [Category(Replace), Sort(3)] public string ReplaceTaskJson { get; set; } = ExampleTask;

    /// <summary>Throws for a text that is no task.</summary>
    [Category(Checks), Sort(2)] public void CheckCanStartDailyTask() => m_factory.CreateBehaviour(new() { DailyTaskType = DailyTaskType, Task = DailyTaskTarget });

    /// <summary>
    /// Reaches the first task of this type in the current tier, and changes none if the type is not
    /// there.
    /// </summary>
    [Category(Progress), Sort(2)] public void AddProgressToTask() => m_module.AddTaskProgress(DailyTaskAddType, DailyTaskAddCount);
    [Category(Progress), Sort(3)] public void CompleteCurrentTask() => m_module.CompleteCurrentTask(DailyTaskAddType);
    [Category(Progress), Sort(4)] public void CompleteAllCurrentTasks() => m_module.CompleteCurrentTasks();
    [Category(Progress), Sort(5)] public void CompleteDaily() => m_module.CompleteDaily();

    [Category(Replace), Sort(4)]
    public void ReplaceTask()
    {
        // An emptied text field leaves the task alone.
        if (ReplaceTaskJson != "") m_module.TryReplaceActiveTask(SelectedTaskIndex, new() { DailyTaskType = TargetTaskType, Task = ReplaceTaskJson });
    }
}
