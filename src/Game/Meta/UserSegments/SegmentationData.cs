using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SegmentationData
{
    [MemoryPackOrder(0)] public List<LevelActivityData> LevelsActivityData { get; set; } = [];
    [MemoryPackOrder(1)] public List<BoosterUsingData> BoosterUsingData { get; set; } = [];
    [MemoryPackOrder(2)] public List<PurchaseSegmentationData> PurchaseSegmentationData { get; set; } = [];
}

/// <summary>A day on which levels were won.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelActivityData
{
    /// <summary>Any time of the day, as UTC.</summary>
    [MemoryPackOrder(0)] public StoredTimestamp DayTimestamp { get; set; }
    [MemoryPackOrder(1)] public int CompletedLevels { get; set; }
}

/// <summary>A day on which boosters were used.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BoosterUsingData
{
    [MemoryPackOrder(0)] public StoredTimestamp DateTimestamp { get; set; }
    [MemoryPackOrder(1)] public List<StoredTimestamp> UsingDates { get; set; } = [];
    [MemoryPackOrder(2)] public int BoostersCount { get; set; }
}

/// <summary>The group in which a buying player is kept for a while.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PurchaseSegmentationData
{
    [MemoryPackOrder(0)] public SegmentationPlacement SegmentationPlacement { get; set; }
    [MemoryPackOrder(1)] public int Group { get; set; }
    [HappenedAt, MemoryPackOrder(2)] public StoredTimestamp LastLoweringTimestamp { get; set; }
}
