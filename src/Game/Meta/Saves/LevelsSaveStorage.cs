using MemoryPack;
using Zarnock.Game.Play;

namespace Zarnock.Game.Meta;

/// <summary>The player's unfinished levels, and the names of the finished ones.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelsSaveStorage
{
    [MemoryPackOrder(0)] public Dictionary<string, SaveLevelData> SaveLevelsData { get; set; } = [];

    /// <summary>In the order in which they were completed.</summary>
    [MemoryPackOrder(1)] public List<string> CompletedLevelsIdList { get; set; } = [];
    [MemoryPackOrder(2)] public List<string> CompletedBundlesIdList { get; set; } = [];
}
