using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.QuoteChoice;

public enum EQuoteChoiceLength
{
    None = -1,
    Short = 0,
    Medium = 1,
    Long = 2,
}

/// <summary>All of the player's progress in the event. The first slot of the file is empty.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class QuoteChoiceStorage
{
    public const int Never = -1;

    [MemoryPackOrder(1)] public string CustomDataJson { get; set; } = "";
    [MemoryPackOrder(2)] public bool IsInfoPanelShowed { get; set; }
    [MemoryPackOrder(3)] public string CurrentEventId { get; set; } = "";
    [MemoryPackOrder(4)] public int CurrentInkCount { get; set; } = Never;
    [HappenedAt, MemoryPackOrder(5)] public StoredTimestamp InkRefillStartTimestamp { get; set; } = Never;
    [MemoryPackOrder(6)] public int CurrentTier { get; set; }
    [MemoryPackOrder(7)] public int TierCompletedLevels { get; set; }

    /// <summary>In this run of the event, and in all.</summary>
    [MemoryPackOrder(8)] public int AllCompletedLevelsInBundle { get; set; }
    [MemoryPackOrder(9)] public int AllCompletedLevels { get; set; }

    /// <summary>By the ids of the themes.</summary>
    [MemoryPackOrder(10)] public Dictionary<string, QuoteChoiceStorageLevelData> ProgressDictionary { get; set; } = [];
    [MemoryPackOrder(11)] public QuoteChoiceCurrentLevelData CurrentLevelData { get; set; } = new();
    [MemoryPackOrder(12)] public QuoteChoiceProgressData ProgressData { get; set; } = new();
    [MemoryPackOrder(13)] public int FreeRerollUsedCount { get; set; }

    /// <summary>Until the first level of the run begins.</summary>
    [MemoryPackOrder(14)] public bool IsFreeRerollEnabled { get; set; } = true;
    [MemoryPackOrder(15)] public int RwRerollUsedCount { get; set; }
    [MemoryPackOrder(16)] public bool IsFirstQuoteGenerated { get; set; }
    [MemoryPackOrder(17)] public bool IsFingerTutorialShowed { get; set; }

    /// <summary>The first spin of a run, which costs nothing, is made.</summary>
    [MemoryPackOrder(18)] public bool IsFreeInkSpent { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class QuoteChoiceProgressData
{
    [MemoryPackOrder(0)] public int AttemptsCount { get; set; }
    [MemoryPackOrder(1)] public int RevivesCount { get; set; }
}
