using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Decides which tasks the player gets: those that were given already, a beginner's, or some that are drawn.</summary>
public sealed class DailyTaskGenerator(DailyTaskBehaviorFactory factory, DailyTaskStorageModel storageModel, DailyTaskProvider provider)
{
    DailyTaskStorage Storage => storageModel.Data;

    public List<BaseDailyTaskBehavior> GenerateTaskList(int tier, int maxCount)
    {
        if (Storage.CurrentTasks.Count > 0) return Generate(Storage.CurrentTasks.Select(record => record.TargetTask));
        var items = Storage.IsFirstTaskNeedIssued ? provider.GetFirstTaskListByTier(tier) : provider.GetCommonTaskListByTier(tier);
        if (items is not null) return Storage.IsFirstTaskNeedIssued ? Generate(items) : Draw(items, maxCount);
        Log.Error("Tier task list is null");
        return [];
    }

    /// <summary>Null for one that can't be read: the others need not suffer from it.</summary>
    public BaseDailyTaskBehavior? GenerateTask(DailyTaskItemData item)
    {
        try
        {
            return factory.CreateBehaviour(item);
        }
        catch (JsonException e)
        {
            Log.Error($"The task {item.Task} can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Puts a task among the current ones. It is not saved.</summary>
    public BaseDailyTaskBehavior? GenerateNewTask(DailyTaskItemData item, int index)
    {
        if (GenerateTask(item) is not { } task) return null;
        Storage.CurrentTasks.Insert(Math.Min(index, Storage.CurrentTasks.Count), new() { TargetTask = item, MaxCollected = task.MaxCount });
        Storage.DailyTaskTypesIssued.Insert(Math.Min(index, Storage.DailyTaskTypesIssued.Count), item.DailyTaskType);
        return task;
    }

    List<BaseDailyTaskBehavior> Generate(IEnumerable<DailyTaskItemData> items) => [.. items.Select(GenerateTask).OfType<BaseDailyTaskBehavior>()];

    /// <summary>No type comes twice in a list, nor twice in a day while there are others. A list that has too few gives what it has.</summary>
    List<BaseDailyTaskBehavior> Draw(List<DailyTaskItemData> items, int maxCount)
    {
        var tasks = new List<BaseDailyTaskBehavior>();
        DrawOnce();
        if (tasks.Count < maxCount)
        {
            Storage.DailyTaskTypesIssued = tasks.ConvertAll(task => task.DailyTaskType);
            DrawOnce();
        }
        storageModel.Save();
        return tasks;

        void DrawOnce()
        {
            for (var candidates = items.ToList(); candidates.Count > 0 && tasks.Count < maxCount;)
            {
                var item = candidates.Random();
                candidates.Remove(item);
                if (Storage.DailyTaskTypesIssued.Contains(item.DailyTaskType) || GenerateTask(item) is not { } task || !task.CanRunTask()) continue;
                Storage.DailyTaskTypesIssued.Add(item.DailyTaskType);
                tasks.Add(task);
            }
        }
    }
}
