using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Rewards;

/// <summary>Place 6 stays empty.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PreLevelBoosterStorage
{
    [MemoryPackOrder(0)] public int ShowCount { get; set; }
    /// <summary>Offers that ended with a booster.</summary>
    [MemoryPackOrder(1)] public int UsedCount { get; set; }
    [HappenedAt, MemoryPackOrder(2)] public StoredTimestamp LastShowTimeStamp { get; set; } = -1;
    /// <summary><see cref="StartedLevelsCount"/> at the last offer.</summary>
    [MemoryPackOrder(3)] public int LastShowLevelsCount { get; set; } = -1;
    [MemoryPackOrder(4)] public bool IsFirstPopupShow { get; set; } = true;
    /// <summary>Refusals since the last booster.</summary>
    [MemoryPackOrder(5)] public int SkipCount { get; set; }
    /// <summary>None of them comes again before all others have.</summary>
    [MemoryPackOrder(7)] public List<string> ClaimedBoosters { get; set; } = [];
    [MemoryPackOrder(8)] public int StartedLevelsCount { get; set; }
    // Both by the ids of levels.
    [MemoryPackOrder(9)] public Dictionary<string, int> LevelRestartsCountDictionary { get; set; } = [];
    [MemoryPackOrder(10)] public Dictionary<string, PreLevelBoosterItemData> ActivatedBoostersList { get; set; } = [];
}

/// <summary>Places 1 and 2 stay empty.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PreLevelBoosterItemData
{
    [MemoryPackOrder(0)] public string BoosterId { get; set; } = "";
    [MemoryPackOrder(3)] public bool IsLevelFailed { get; set; }
    [MemoryPackOrder(4)] public bool IsPromised { get; set; }
}
