using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RemoveLetterAfterRestartStorage
{
    /// <summary>The levels that were entered and not yet won, by their ids.</summary>
    [MemoryPackOrder(0)] public Dictionary<string, RemoveLetterAfterRestartStorageItem> LevelDataList { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RemoveLetterAfterRestartStorageItem
{
    /// <summary>In the present attempt.</summary>
    [MemoryPackOrder(0)] public int OpenCharactersCount { get; set; }
    [MemoryPackOrder(1)] public Dictionary<int, RemoveLetterAfterRestartSublevelData> SubLevelDatas { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RemoveLetterAfterRestartSublevelData
{
    /// <summary>When the stage begins the next time.</summary>
    [MemoryPackOrder(0)] public bool IsLetterNeedRemove { get; set; }
    [MemoryPackOrder(1)] public bool IsRemoveAnimationPlayed { get; set; }

    /// <summary>It has happened before, and does again after every defeat.</summary>
    [MemoryPackOrder(2)] public bool IsFeatureActivated { get; set; }
}

[StoredAs("Zarnock.Flow.RemoveLetterAfterRestartStorageModel")]
public sealed class RemoveLetterAfterRestartStorageModel : BinaryDataModel<RemoveLetterAfterRestartStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public RemoveLetterAfterRestartSublevelData? Find(string levelId, int subLevelIndex) =>
        Data.LevelDataList.GetValueOrDefault(levelId)?.SubLevelDatas.GetValueOrDefault(subLevelIndex);
}
