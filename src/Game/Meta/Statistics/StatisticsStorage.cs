/*
 * Keeps the lifetime figures and the counts of levels in progress in one model, so
 * StatisticsController and StatisticsDataCollector share it, and a save asked for by one covers
 * the changes of both.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class StatisticsStorage
{
    [MemoryPackOrder(0)] public Statistics Statistics { get; set; } = new();

    /// <summary>By the levels' ids.</summary>
    [MemoryPackOrder(1)] public Dictionary<string, StatisticsLevelData> StatisticsLevelDataDictionary { get; set; } = [];
}

[StoredAs("Zarnock.StatisticsStorageModel")]
public sealed class StatisticsStorageModel : BinaryDataModel<StatisticsStorage>, IAutoBindDataModel, IAutoLoadDataModel;
