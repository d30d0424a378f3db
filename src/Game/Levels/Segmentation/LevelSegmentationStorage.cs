using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Levels;

/// <summary>How well the player did lately, and which masks were chosen for levels that are not completed yet.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelSegmentationStorage
{
    const int MaxResults = 20;

    /// <summary>The oldest first.</summary>
    [MemoryPackOrder(0)] public Dictionary<ELevelMode, List<LevelPassResultData>> LevelPassResultDataDictionary { get; set; } = [];
    [MemoryPackOrder(1)] public Dictionary<string, LevelSegmentationCodeType> LevelCodeTypeDictionary { get; set; } = [];

    /// <summary>How each choice came about, for the reports.</summary>
    [MemoryPackOrder(2)] public Dictionary<string, LevelSegmentationAnalyticsData> LevelSegmentationAnalyticsDictionary { get; set; } = [];

    /// <summary>The latest results; all of them when fewer are there than asked for, or the number is not above 0.</summary>
    public List<LevelPassResultData> GetLevelPassResultDataList(ELevelMode levelMode, int maxLastCount = 5)
    {
        var results = LevelPassResultDataDictionary.GetValueOrDefault(levelMode) ?? [];
        return maxLastCount > 0 && maxLastCount <= results.Count ? results[^maxLastCount..] : results;
    }

    public void AddLevelPassResultData(ELevelMode levelMode, LevelPassResultData result)
    {
        if (!LevelPassResultDataDictionary.TryGetValue(levelMode, out var results)) LevelPassResultDataDictionary[levelMode] = results = [];
        results.Add(result);
        if (results.Count > MaxResults) results.RemoveAt(0);
    }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelPassResultData
{
    [MemoryPackOrder(0)] public int AttemptsCount { get; set; } = 1;
    [MemoryPackOrder(1)] public int HintUsedCount { get; set; }
    [MemoryPackOrder(2)] public int ReviveUsedCount { get; set; }
    [MemoryPackOrder(3)] public LevelSegmentationCodeType CodeType { get; set; }

    public override string ToString() =>
        $"attempts_count = {AttemptsCount}, hint_used = {HintUsedCount}, revive_used = {ReviveUsedCount}, code_type = {CodeType}";
}

[StoredAs("Zarnock.Levels.LevelSegmentationStorageModel")]
public sealed class LevelSegmentationStorageModel : BinaryDataModel<LevelSegmentationStorage>, IAutoBindDataModel, IAutoLoadDataModel;
