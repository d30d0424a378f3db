using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>One task while it is current: it listens for what it asks for, and counts that into its record.</summary>
public abstract class BaseDailyTaskBehavior
{
    [Inject] readonly DailyTaskStorageModel m_storageModel = null!;

    public event Action<BaseDailyTaskBehavior>? OnProgressUpdate, OnCompleted;

    public DailyTaskItemData CurrentTaskData { get; private set; } = new();
    public EDailyTaskType DailyTaskType => CurrentTaskData.DailyTaskType;

    /// <summary>Made when it is first asked for: a task that is drawn and put back has none.</summary>
    public DailyTaskStorageItemData StorageItemData => field ??= InitializeStorageData();
    public int CurrentCount => StorageItemData.CurrentCollected;
    public abstract int MaxCount { get; }

    /// <summary>What it brings.</summary>
    public abstract int IQ { get; }

    public bool IsTaskCompleted => CurrentCount >= StorageItemData.MaxCollected;
    public bool HasProgress => !IsTaskCompleted && CurrentCount > 0;

    [Inject] protected SignalBus SignalBus { get; private set; } = null!;

    public abstract string GetAnalyticsId();

    public virtual void SetData(DailyTaskItemData data) => CurrentTaskData = data;

    /// <summary>It can be done today.</summary>
    public virtual bool CanRunTask() => true;

    public virtual void Initialize() => _ = StorageItemData;

    public virtual void DeInitialize() => OnProgressUpdate = OnCompleted = null;

    public float GetProgressPercent() => StorageItemData.GetCurrentProgress() * 100;

    public string GetDescription() =>
        Terms.Has($"task.{DailyTaskType}")
            ? Terms.Translate($"task.{DailyTaskType}", [.. GetDescriptionFormatElements(), MaxCount])
            : $"No translation for {DailyTaskType}";

    /// <summary>The menu has shown the progress.</summary>
    public void ApplyPreviousState()
    {
        if (StorageItemData.GetCollectedDifference() == 0) return;
        StorageItemData.ApplyPreviousCollected();
        m_storageModel.Save();
    }

    /// <summary>Progress is told before completion, and completion once.</summary>
    public void IncreaseTaskCurrentValue(int amount = 1)
    {
        if (IsTaskCompleted) return;
        StorageItemData.CurrentCollected = (int)Math.Clamp((long)CurrentCount + amount, 0, StorageItemData.MaxCollected);
        m_storageModel.Save();
        OnProgressUpdate?.Invoke(this);
        if (IsTaskCompleted) OnCompleted?.Invoke(this);
    }

    protected virtual object[] GetDescriptionFormatElements() => [];

    DailyTaskStorageItemData InitializeStorageData()
    {
        var records = m_storageModel.Data.CurrentTasks;
        if (records.Find(record => record.TargetTask == CurrentTaskData) is { } known) return known;
        records.Add(new() { TargetTask = CurrentTaskData, MaxCollected = MaxCount });
        m_storageModel.Save();
        return records[^1];
    }
}

/// <summary>A task that is told by its data and counts one kind of signal.</summary>
public abstract class BaseDailyTaskBehavior<TData, TSignal> : BaseDailyTaskBehavior where TData : BaseDailyTaskData where TSignal : class
{
    readonly CompositeDisposable m_subscriptions = [];

    public TData CurrentData { get; private set; } = null!;
    public override int MaxCount => CurrentData.Count;
    public override int IQ => CurrentData.IQ;

    /// <exception cref="JsonException">The text is no task.</exception>
    public override void SetData(DailyTaskItemData data)
    {
        base.SetData(data);
        CurrentData = LevelsJson.Read<TData>(data.Task);
    }

    public override void Initialize()
    {
        base.Initialize();
        SignalBus.Listen<TSignal>(m_subscriptions, OnSignal);
    }

    public override void DeInitialize()
    {
        m_subscriptions.Clear();
        base.DeInitialize();
    }

    protected virtual bool Counts(TSignal signal) => true;

    protected virtual int GetAmount(TSignal signal) => 1;

    void OnSignal(TSignal signal)
    {
        if (Counts(signal)) IncreaseTaskCurrentValue(GetAmount(signal));
    }
}
