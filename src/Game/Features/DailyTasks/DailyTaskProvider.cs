using R3;
using Zarnock.Engine.Loop;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Tells whether there are daily tasks, by which settings, and how far the player is in them.</summary>
public sealed class DailyTaskProvider(DailyTaskConfig config, DailyTaskStorageModel storageModel, ILevelModeInfoProvider levelModeInfoProvider, GameTime time)
{
    public const int MaxTier = 3, TasksPerTier = 3;

    /// <summary>The lock on the menu is opening.</summary>
    public ReactiveProperty<bool> IsUnlockAnimationPlayInProgress { get; } = new(false);

    public bool IsDailyTaskEnabled => GetRemoteData().IsEnabled;
    public bool IsDailyTaskUnlocked => GetLevelsLeftToUnlock() == 0;
    public bool IsDailyTaskEnabledAndUnlocked => IsDailyTaskEnabled && IsDailyTaskUnlocked;

    /// <summary>The day of the tasks. Who travels west over midnight has had it already, and keeps it.</summary>
    public DateTime Today => time.LocalNow.Date is var today && today > TaskDay ? today : TaskDay;
    public bool NeedResetTasks => TaskDay < Today;

    DailyTaskStorage Storage => storageModel.Data;
    DateTime TaskDay => Storage.LastShowTime.Date;

    public DailyTaskCachedSettingsData GetSettingsToCache() => new()
    {
        DailyTaskRemoteData = config.RemoteData with { },
        FirstTaskTierData = [.. config.GetFirstTaskTierDataList()],
        AllTaskTierData = [.. config.GetAllTaskTierDataList()],
        LevelLoaderRemoteData = config.LevelLoaderRemoteData with { },
    };

    /// <summary>A player who has tasks keeps the day's settings, whatever becomes of the remote ones.</summary>
    public DailyTaskCachedSettingsData GetCurrentCachedSettings()
    {
        if (Storage is { IsUnlocked: true, CachedSettings: { } kept }) return kept;
        if (!Storage.IsUnlocked || !config.RemoteData.IsEnabled) return GetSettingsToCache();
        Storage.CachedSettings = GetSettingsToCache();
        storageModel.Save();
        return Storage.CachedSettings;
    }

    public DailyTaskRemoteData GetRemoteData() => GetCurrentCachedSettings().DailyTaskRemoteData;
    public DailyTaskLevelLoaderRemoteData GetLevelLoaderRemoteData() => GetCurrentCachedSettings().LevelLoaderRemoteData;
    public string GetConfigName() => config.LevelLoaderRemoteData.ConfigName;

    public int GetLevelToUnlock() => GetRemoteData().LevelToAvailable + 1;
    public int GetLevelsLeftToUnlock() => Math.Max(GetLevelToUnlock() - levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber(), 0);

    public DateTime GetResetTasksTime() => Today.AddDays(1);
    public int GetCurrentTier() => Storage.CurrentTier;
    public int GetCurrentCompletedTaskCount() => Storage.CurrentCompletedTasks;

    /// <summary>On all days.</summary>
    public int GetAllCompletedTasksCount() => Storage.TasksCompleted;

    /// <summary>Secret levels, on all days.</summary>
    public int GetCompletedLevelsCount() => Storage.LevelsCompleted;

    public List<DailyTaskItemData>? GetFirstTaskListByTier(int tier) => GetTaskListByTier(GetCurrentCachedSettings().FirstTaskTierData, tier);
    public List<DailyTaskItemData>? GetCommonTaskListByTier(int tier) => GetTaskListByTier(GetCurrentCachedSettings().AllTaskTierData, tier);

    public int GetCurrentIq()
    {
        if (Storage.CurrentIQ >= 0) return Storage.CurrentIQ;
        Storage.CurrentIQ = GetRemoteData().StartIQ;
        storageModel.Save();
        return Storage.CurrentIQ;
    }

    public int GetCurrentDisplayIq()
    {
        if (Storage.CurrentDisplayIQ >= 0) return Storage.CurrentDisplayIQ;
        Storage.CurrentDisplayIQ = GetCurrentIq();
        storageModel.Save();
        return Storage.CurrentDisplayIQ;
    }

    /// <summary>The share of the town that the score is said to be ahead of. It is a curve: nobody is counted.</summary>
    public float GetCurrentIqPercent() => Storage.CurrentIQ switch
    {
        < 102 => 20,
        > 299 => 95,
        var iq => MathF.Round((MathF.Log(iq) * 0.689f - 2.979f) * 100, 2),
    };

    static List<DailyTaskItemData>? GetTaskListByTier(List<DailyTaskTierData> tiers, int tier) => tiers.Find(data => data.Tier == tier)?.TasksList;
}
