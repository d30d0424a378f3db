using MemoryPack;

namespace Zarnock.Game.Rewards;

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
