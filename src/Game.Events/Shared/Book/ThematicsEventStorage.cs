using MemoryPack;
using Newtonsoft.Json;
using R3;

namespace Zarnock.Game.Events.Shared;

/// <summary>How far the player is in each picture book. The current one is that which was opened last.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public partial class ThematicsEventStorage
{
    const string NoBundle = "default";

    [MemoryPackOrder(0)] public bool IsTutorialCompleted { get; set; }
    [MemoryPackOrder(1), MemoryPackAllowSerialize] public ReactiveProperty<string> CurrentLevelsBundle { get; set; } = new(NoBundle);
    [MemoryPackOrder(2)] public string CurrentLevelsEventName { get; set; } = "";
    [MemoryPackOrder(3)] public int AllCompletedLevelsCount { get; set; }

    /// <summary>By the names of their events.</summary>
    [MemoryPackOrder(4)] public Dictionary<string, ThematicsEventStorageData> EventBundlesProgress { get; set; } = new() { [NoBundle] = new() };

    /// <summary>A run has ended, or the next one has taken its place.</summary>
    public event Action? RunCleared;

    [MemoryPackIgnore, JsonIgnore] public ThematicsEventStorageData Current => EventBundlesProgress[CurrentLevelsBundle.Value];

    /// <summary>Readies a book for a run of its event. A new run begins on the first page.</summary>
    public ThematicsEventStorageData Init(string bundleId, string eventId)
    {
        EventBundlesProgress.TryAdd(bundleId, new() { BundleId = bundleId });
        var progress = EventBundlesProgress[bundleId];
        if (progress.EventId != eventId) ClearProgressData(bundleId);
        (progress.EventId, progress.IsFirstEvent) = (eventId, EventBundlesProgress.Count == 2);
        return progress;
    }

    /// <summary>Makes a book the current one.</summary>
    public void Open(string eventName, string eventId)
    {
        Init(eventName, eventId);
        CurrentLevelsBundle.Value = CurrentLevelsEventName = eventName;
    }

    public void ClearProgressData(string bundleId)
    {
        if (!EventBundlesProgress.TryGetValue(bundleId, out var progress)) return;
        if (progress.EventId != "") RunCleared?.Invoke();
        (progress.EventId, progress.ChapterNumber) = ("", 1);
        progress.CurrentLevelIndex.Value = progress.AttemptsCount = progress.AttemptsLevelIndex = 0;
    }
}
