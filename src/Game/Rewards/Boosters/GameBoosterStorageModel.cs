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
}

/// <summary>Who gives a booster to a level, and holds it there.</summary>
[Flags]
public enum BoosterGivers
{
    None = 0,
    Reel = 1,
    Session = 2,
    Timed = 4,
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelBoosterStorageData
{
    [MemoryPackOrder(0)] public string BoosterId { get; set; } = "";
    [MemoryPackOrder(1)] public EGameBoosterType BoosterType { get; set; }
    [MemoryPackOrder(2)] public int Count { get; set; }
    [MemoryPackOrder(3)] public bool IsActivated { get; set; }
    [MemoryPackOrder(4)] public bool Used { get; set; }
    /// <summary>How many of those who gave it still hold it. At 0 it may go when its level starts again.</summary>
    [MemoryPackOrder(5)] public int ActivationCount { get; set; }
    /// <summary>Those of them who are known; records of earlier versions name nobody.</summary>
    [MemoryPackOrder(6)] public BoosterGivers Givers { get; set; }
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
