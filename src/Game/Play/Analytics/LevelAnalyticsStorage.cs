/*
 * Saves the analytics records of levels, so that a level resumed later goes on with its earlier
 * notes. LevelAnalyticsController fills, reads and removes the entries and calls Save itself.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Play;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelAnalyticsStorage
{
    /// <summary>By the ids of the levels in progress.</summary>
    [MemoryPackOrder(0)] public Dictionary<string, LevelAnalyticsData> LevelAnalyticsData { get; set; } = [];
}

[StoredAs("Zarnock.Play.LevelAnalyticsStorageModel")]
public sealed class LevelAnalyticsStorageModel : BinaryDataModel<LevelAnalyticsStorage>, IAutoBindDataModel, IAutoLoadDataModel;
