using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Rewards;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class GameBoosterStorage
{
    /// <summary>By the ids of their levels.</summary>
    [MemoryPackOrder(0)] public Dictionary<string, List<LevelBoosterStorageData>> ActivatedBoosters { get; set; } = [];
    /// <summary>Lost, and neither revived nor given up yet.</summary>
    [MemoryPackOrder(1)] public List<string> FailedLevelsList { get; set; } = [];
    [MemoryPackOrder(2)] public List<GlobalBoosterStorageData> GlobalBoosters { get; set; } = [];
    /// <summary>What lasts for a while arrives in its first level, and is simply there in those that follow.</summary>
    [MemoryPackOrder(3)] public List<string> ArrivedLasting { get; set; } = [];
}

/// <summary>Place 0 stays empty.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class GlobalBoosterStorageData
{
    [MemoryPackOrder(1)] public string BoosterId { get; set; } = "";
    [MemoryPackOrder(2)] public EGameBoosterType BoosterType { get; set; }
    [MemoryPackOrder(3)] public int ActivatedCount { get; set; } = 1;
    [MemoryPackOrder(4)] public bool IsActivated { get; set; }
}

[StoredAs("Project.SourceCode.GameBoosterModule.CoreModule.Storage.GameBoosterStorageModel")]
public sealed class GameBoosterStorageModel : BinaryDataModel<GameBoosterStorage>, IAutoBindDataModel, IAutoLoadDataModel;
