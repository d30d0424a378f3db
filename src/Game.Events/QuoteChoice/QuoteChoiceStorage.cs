using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>How hard a saying is made, or what lies on its board. Saves and bundles hold the numbers.</summary>
public enum EQuoteChoiceMood
{
    None = -1,
    Light = 0,
    Classic = 1,
    Deep = 2,
    Fog = 3,
    Bomb = 4,
    Encode = 5,
}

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
    [HappenedAt, MemoryPackOrder(5)] public int InkRefillStartTimestamp { get; set; } = Never;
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

/// <summary>What was won in a theme, and what was drawn lately and so waits for the others.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class QuoteChoiceStorageLevelData
{
    [MemoryPackOrder(0)] public string BundleId { get; set; } = "";
    [MemoryPackOrder(1)] public bool IsCompletedInTier { get; set; }
    [MemoryPackOrder(2)] public bool IsFullCompleted { get; set; }
    [MemoryPackOrder(3)] public List<EQuoteChoiceMood> CompletedMoods { get; set; } = [];
    [MemoryPackOrder(4)] public List<EQuoteChoiceLength> CompletedLengths { get; set; } = [];
    [MemoryPackOrder(5)] public bool ExcludeInGeneration { get; set; }
    [MemoryPackOrder(6)] public List<EQuoteChoiceMood> ExcludedInGenerationMoods { get; set; } = [];
    [MemoryPackOrder(7)] public List<EQuoteChoiceLength> ExcludedInGenerationLengths { get; set; } = [];
}

/// <summary>What the reels have stopped on, and for each whether there is nothing else that it could show.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class QuoteChoiceCurrentLevelData
{
    [MemoryPackOrder(0)] public string BundleId { get; set; } = "";
    [MemoryPackOrder(1)] public EQuoteChoiceMood Mood { get; set; } = EQuoteChoiceMood.None;
    [MemoryPackOrder(2)] public EQuoteChoiceLength Length { get; set; } = EQuoteChoiceLength.None;
    [MemoryPackOrder(3)] public bool IsLastBundle { get; set; }
    [MemoryPackOrder(4)] public bool IsLastMood { get; set; }
    [MemoryPackOrder(5)] public bool IsLastLength { get; set; }

    [MemoryPackIgnore, JsonIgnore] public bool IsEmpty => string.IsNullOrEmpty(BundleId);
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class QuoteChoiceProgressData
{
    [MemoryPackOrder(0)] public int AttemptsCount { get; set; }
    [MemoryPackOrder(1)] public int RevivesCount { get; set; }
}
