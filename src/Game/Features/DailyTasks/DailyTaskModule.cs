/*
 * Runs the player's day of tasks, with live behaviours in m_tasks and their lasting records in the
 * storage. PostLoadInit sets the countdown, unlocks the feature and builds the tasks; from then on
 * the behaviours report progress and completion through their events, and OnTaskCompleted books
 * the score and the counts. Completing a tier does not open the next one: that waits for a call of
 * TryGenerateNextTasks. Code that clears the stored records must clear the live list as well,
 * because TryCreateCurrentTasks does nothing while that list has entries.
 */
using System.Globalization;
using Newtonsoft.Json;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskModule(
    DailyTaskProvider provider, DailyTaskStorageModel storageModel, DailyTaskGenerator generator, SignalBus signalBus, DailyTaskAnalyticsProvider analytics, GameTime time)
    : IDailyTaskModule, IPreLoadInit, IInitializable, ILateDisposable, IEverySecondTickable, ICachedSettingsLogger
{
    readonly ReactiveProperty<float> m_resetCooldown = new(0);
    List<BaseDailyTaskBehavior> m_tasks = [];
    /// <summary>
    /// Set by GetCurrentTasks; before that the countdown does not tick each second.
    /// </summary>
    bool m_initialized;

    public int Order => 1;
    public ReadOnlyReactiveProperty<float> ResetCooldown => m_resetCooldown;
    /// <summary>
    /// TrueForAll is true for an empty list, so without the count a tier that is not built yet
    /// would pass for a finished one.
    /// </summary>
    public bool IsAllTasksCompleted => m_tasks.Count > 0 && m_tasks.TrueForAll(task => task.IsTaskCompleted);
    public bool IsDailyCompleted => Storage.CurrentTier >= DailyTaskProvider.MaxTier && IsAllTasksCompleted;
    public bool NeedIncreaseTier => Storage.CurrentTier < DailyTaskProvider.MaxTier && IsAllTasksCompleted;
    public bool NeedResetTasks => provider.NeedResetTasks;

    DailyTaskStorage Storage => storageModel.Data;

    public void Initialize()
    {
        signalBus.Subscribe<UpdateCachedSettingsSignal>(OnUpdateCachedSettings);
        signalBus.Subscribe<LevelEnterSignal>(OnLevelEnter);
    }

    public void PostLoadInit()
    {
        UpdateResetTimer();
        if (provider.IsDailyTaskEnabledAndUnlocked) SetUnlocked();

        // A new day may have brought settings that switch the tasks off.
        if (provider.IsDailyTaskEnabledAndUnlocked)
        {
            GetCurrentTasks();
            // Comes after GetCurrentTasks because NeedIncreaseTier looks at the live tasks. A tier
            // that was finished before the last exit is left here.
            TryGenerateNextTasks();
        }
        else if (!provider.IsDailyTaskEnabled && Storage.CachedSettings is not null)
        {
            // An unlocked player would otherwise be given the kept settings again and again, and
            // the tasks would stay off even after the remote settings switch them on.
            Storage.CachedSettings = null;
            storageModel.Save();
        }
    }

    public void LateDispose()
    {
        m_initialized = false;
        ClearCurrentTaskBehaviourList();
    }

    public void EverySecondTick()
    {
        if (m_initialized) UpdateResetTimer();
    }

    public IReadOnlyList<BaseDailyTaskBehavior> GetCurrentTasks()
    {
        TryCreateCurrentTasks();
        m_initialized = true;
        UpdateResetTimer();
        return m_tasks;
    }

    public void SetUnlocked()
    {
        Storage.CachedSettings ??= provider.GetSettingsToCache();
        Storage.IsUnlocked = true;
        storageModel.Save();
        TryResetTasksByTime();
    }

    public void TryGenerateNextTasks()
    {
        // The day goes first: a reset empties m_tasks, which makes NeedIncreaseTier false, so a
        // new day stays in tier 1 even if yesterday's tier was finished.
        TryResetTasksByTime();
        if (!NeedIncreaseTier) return;
        ClearCurrentTaskBehaviourList();
        Storage.CurrentTasks.Clear();
        Storage.CurrentTier++;
        storageModel.Save();
        TryCreateCurrentTasks();
    }

    public void TryResetTasksByTime()
    {
        if (!NeedResetTasks) return;
        ClearCurrentTaskBehaviourList();
        Storage.CurrentTasks.Clear();
        Storage.DailyTaskTypesIssued.Clear();
        (Storage.LastShowTime, Storage.CachedSettings) = (provider.Today, provider.GetSettingsToCache());
        (Storage.CurrentTier, Storage.CurrentCompletedTasks, Storage.IsUnlockAnimationPlayed, Storage.LocalLevelId) = (1, 0, false, "");
        if (Storage.IsAnyFirstTaskCompleted) Storage.IsAnyFirstTaskCompleted = Storage.IsFirstTaskNeedIssued = false;
        // Saves the whole reset, too, as UpdateIQDisplayCount ends with Save.
        UpdateIQDisplayCount();
    }

    public void UpdateIQDisplayCount()
    {
        storageModel.CurrentDisplayIQ = provider.GetCurrentIq();
        storageModel.Save();
    }

    /// <summary>
    /// The invariant culture keeps the year of the id independent of the calendar set on the
    /// device.
    /// </summary>
    public string GetBonusLevelId() => Storage.LocalLevelId != "" ? Storage.LocalLevelId : $"dt_{provider.Today.ToString("yyyy_MM_dd", CultureInfo.InvariantCulture)}";

    public void LogCachedSettings()
    {
        if (Storage.CachedSettings is { } settings) Log.Info($"[DAILY TASK] {JsonConvert.SerializeObject(settings, Formatting.Indented)}");
    }

    /// <summary>Their records stay, and from those they are made again when they are next asked for.</summary>
    internal void ClearCurrentTaskBehaviourList()
    {
        foreach (var task in m_tasks) task.DeInitialize();
        m_tasks = [];
    }

    void UpdateResetTimer() => m_resetCooldown.Value = (float)time.UntilLocal(provider.GetResetTasksTime()).TotalSeconds;

    void TryCreateCurrentTasks()
    {
        if (m_tasks.Count > 0) return;
        // Read before the generator runs, so that only tasks without a record are reported as
        // available, not those rebuilt after a restart.
        var areNew = Storage.CurrentTasks.Count == 0;
        m_tasks = generator.GenerateTaskList(Storage.CurrentTier, DailyTaskProvider.TasksPerTier);
        foreach (var task in m_tasks)
        {
            task.Initialize();
            task.OnProgressUpdate += OnTaskUpdated;
            task.OnCompleted += OnTaskCompleted;
            if (areNew) analytics.SendDailyTaskAvailableEvent(task, Storage.CurrentTier);
        }
    }

    void OnTaskUpdated(BaseDailyTaskBehavior task)
    {
        if (m_tasks.Count < DailyTaskProvider.TasksPerTier) Log.Error("Daily task list is empty!");
        else analytics.SendDailyChallengeStatusEvent(task, m_tasks, Storage.CurrentTier);
    }

    void OnTaskCompleted(BaseDailyTaskBehavior task)
    {
        // After the reset that turns both flags off, this can no longer set the first one.
        Storage.IsAnyFirstTaskCompleted |= Storage.IsFirstTaskNeedIssued;
        // Only the true score rises. From 100, a task worth 5 gives 105, while the counter stays
        // at 100 until UpdateIQDisplayCount is called.
        Storage.CurrentIQ = provider.GetCurrentIq() + task.IQ;
        Storage.TasksCompleted++;
        Storage.CurrentCompletedTasks++;
        storageModel.Save();

        analytics.SendDailyChallengeLevelCompleted(m_tasks.IndexOf(task) + 1, task, Storage.CurrentTier, Storage.CurrentIQ);
        signalBus.TryFire(new DailyTaskCompletedSignal(Storage.CurrentCompletedTasks));
        if (IsAllTasksCompleted) analytics.SendDailyCompletedEvent(Storage.CurrentIQ, Storage.CurrentTier);
        if (IsDailyCompleted) analytics.SendDailyChallengeSecretLevelAvailable();
    }

    /// <summary>Who goes on from a calendar or a book that stood open over night has not been to the menu, and still plays for today's tasks.</summary>
    void OnLevelEnter()
    {
        if (!NeedResetTasks || !provider.IsDailyTaskEnabledAndUnlocked) return;
        TryResetTasksByTime();
        GetCurrentTasks();
    }

    void OnUpdateCachedSettings()
    {
        if (!provider.IsDailyTaskEnabledAndUnlocked || !Storage.IsUnlocked) return;
        // Tasks that are already live stay as they are.
        Storage.CachedSettings = provider.GetSettingsToCache();
        storageModel.Save();
    }
}
