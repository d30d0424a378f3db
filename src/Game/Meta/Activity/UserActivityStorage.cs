using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

/// <summary>What the player did on each day, the oldest first. Days are those of UTC, by the second in which they began.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class UserActivityStorage
{
    [MemoryPackOrder(0)] public List<BoosterUseActivityData> BoosterUseActivityDataList { get; set; } = [];
    [MemoryPackOrder(1)] public List<BoosterClaimActivityData> BoosterClaimActivityDataList { get; set; } = [];
    [MemoryPackOrder(2)] public List<ReviveUseActivityData> ReviveUseActivityDataList { get; set; } = [];
    [MemoryPackOrder(3)] public List<LevelPassedActivityData> LevelPassedActivityDataList { get; set; } = [];
    [MemoryPackOrder(4)] public List<LevelFailedActivityData> LevelFailedActivityDataList { get; set; } = [];

    /// <summary>Nothing writes or reads it; other versions of the file may hold some.</summary>
    [MemoryPackOrder(5)] public List<WinRateActivityData> WinRateActivityDataList { get; set; } = [];

    /// <summary>Days on which the player really played.</summary>
    [MemoryPackOrder(6)] public List<StoredTimestamp> ActiveDaysList { get; set; } = [];

    /// <summary>Days on which a level was at least begun.</summary>
    [MemoryPackOrder(7)] public List<StoredTimestamp> LevelEnterDaysList { get; set; } = [];
}

/// <summary>How often something happened on a day.</summary>
public abstract class BaseActivityData
{
    [MemoryPackOrder(0)] public StoredTimestamp DateTimestamp { get; set; }
    [MemoryPackOrder(1)] public int Count { get; set; }
}

/// <summary>Hints that were used.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BoosterUseActivityData : BaseActivityData;

/// <summary>Hints that were gained.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BoosterClaimActivityData : BaseActivityData;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ReviveUseActivityData : BaseActivityData;

/// <summary>Levels that were lost and not revived.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelFailedActivityData : BaseActivityData;

/// <summary>Levels that were won in one mode.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelPassedActivityData : BaseActivityData
{
    [MemoryPackOrder(2)] public ELevelMode LevelMode { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WinRateActivityData : BaseActivityData
{
    [MemoryPackOrder(2)] public string LevelId { get; set; } = "";
    [MemoryPackOrder(3)] public int FailedCount { get; set; }
    [MemoryPackOrder(4)] public int WinCount { get; set; }
}
