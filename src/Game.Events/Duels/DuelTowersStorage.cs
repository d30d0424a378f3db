using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Duels;

/// <summary>How far the player has climbed the towers.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DuelTowersStorage
{
    /// <summary>Of the run whose levels are fetched, which may not have begun yet.</summary>
    [MemoryPackOrder(1)] public string CustomDataJson { get; set; } = "";

    [MemoryPackOrder(2)] public Dictionary<string, DuelTowersStorageLevelData> LevelsData { get; set; } = [];
    [MemoryPackOrder(3)] public DuelTowersProgressData ProgressData { get; set; } = new();

    /// <summary>Duels won in all runs.</summary>
    [MemoryPackOrder(4)] public int AllCompletedLevelsCount { get; set; }

    /// <summary>Duels won in this run.</summary>
    [MemoryPackOrder(5)] public int CompletedLevelsCountInBundle { get; set; }

    [MemoryPackOrder(6)] public bool IsInfoPanelShowed { get; set; }
    [MemoryPackOrder(7)] public string CurrentEventId { get; set; } = "";
    [MemoryPackOrder(8)] public bool IsPreviewAnimationPlayed { get; set; }
}

/// <summary>The floor of the next duel. It moves on when the player looks at the towers after a win.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DuelTowersProgressData
{
    [MemoryPackOrder(1)] public int CurrentBundleIndex { get; set; }
    [MemoryPackOrder(2)] public int CurrentLevelIndex { get; set; }
    [MemoryPackOrder(3)] public int AttemptsCount { get; set; }
    [MemoryPackOrder(4)] public int RevivesCount { get; set; }

    public void Reset() => CurrentBundleIndex = CurrentLevelIndex = AttemptsCount = RevivesCount = 0;
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DuelTowersStorageLevelData;

[StoredAs("Project.SourceCode.EventsModule.DuelTowers.DuelTowersStorageModel")]
public sealed class DuelTowersStorageModel : BinaryDataModel<DuelTowersStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public DuelTowersProgressData ProgressData => Data.ProgressData;

    /// <summary>Read from its JSON once; not saved.</summary>
    public DuelTowersEventCustomData? CustomData { get; set; }

    /// <summary>For developers: stretches each pause of the opponent. Not saved.</summary>
    public float BotDebugSpeedMultiplier { get; set; } = 1;

    public void SetCustomDataJson(string json)
    {
        if (json == Data.CustomDataJson) return;
        (Data.CustomDataJson, CustomData) = (json, null);
        Save();
    }

    /// <summary>Forgets the run. What is known of the player stays.</summary>
    public void ResetAllData()
    {
        ResetProgress();
        (Data.CustomDataJson, Data.CurrentEventId) = ("", "");
        Save();
    }

    /// <summary>A run begins at the foot of its first tower, however the one before has ended.</summary>
    public void BeginRun(string eventId)
    {
        if (eventId == Data.CurrentEventId) return;
        ResetProgress();
        Data.CurrentEventId = eventId;
        Save();
    }

    void ResetProgress()
    {
        Data.LevelsData.Clear();
        ProgressData.Reset();
        (Data.CompletedLevelsCountInBundle, Data.IsPreviewAnimationPlayed, CustomData) = (0, false, null);
    }
}
