using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EnergyStorage
{
    /// <summary>−1 until the player has got the first lives.</summary>
    [MemoryPackOrder(0)] public int CurrentEnergy { get; set; } = -1;

    /// <summary>When the wait for the next life began.</summary>
    [HappenedAt, MemoryPackOrder(1)] public DateTime LastUseEnergyTime { get; set; }

    /// <summary>Lives come back.</summary>
    [MemoryPackOrder(2)] public bool TimerStarted { get; set; }

    /// <summary>A defeat is not settled: the life is lost unless a revive follows.</summary>
    [MemoryPackOrder(3)] public bool EnergySpent { get; set; }
    [HappenedAt, MemoryPackOrder(4)] public DateTime LastEnergySpent { get; set; }

    /// <summary>Lives that a new start of a level has cost, while the player is still asked for more of them.</summary>
    [MemoryPackOrder(5)] public int PaidAhead { get; set; }
}

[StoredAs("Zarnock.Flow.EnergyStorageModel")]
public sealed class EnergyStorageModel : BinaryDataModel<EnergyStorage>, IAutoBindDataModel, IAutoLoadDataModel;
