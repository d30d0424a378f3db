using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Fireworks;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class FireworksStorageData
{
    /// <summary>Empty between two runs.</summary>
    [MemoryPackOrder(0)] public string EventId { get; set; } = "";

    /// <summary>The levels that were won towards the booster, and those of them that a panel has shown.</summary>
    [MemoryPackOrder(1)] public int CurrentProgress { get; set; }
    [MemoryPackOrder(2)] public int LastShownProgress { get; set; }
    [HappenedAt, MemoryPackOrder(3)] public StoredTimestamp BoosterActivationDateTimestamp { get; set; }

    /// <summary>The player has opened the run's panel.</summary>
    [MemoryPackOrder(4)] public bool IsEventStarted { get; set; }

    /// <summary>A level was lost with the booster, and has not been revived.</summary>
    [MemoryPackOrder(5)] public bool IsFailed { get; set; }
    [MemoryPackOrder(6)] public bool IsEventExpired { get; set; }
    [MemoryPackOrder(7)] public bool IsBoosterActive { get; set; }
    [MemoryPackOrder(8)] public bool IsTutorialHasShown { get; set; }

    /// <summary>The ids of the levels that have had their fireworks.</summary>
    [MemoryPackOrder(9)] public List<string> ActivatedLevels { get; set; } = [];
    [MemoryPackOrder(10)] public FireworksDebugData DebugData { get; set; } = new();
}

/// <summary>What developers put in place of the settings.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class FireworksDebugData
{
    [MemoryPackOrder(0)] public bool Enabled { get; set; }
    [MemoryPackOrder(1)] public float Percentile { get; set; }
    [MemoryPackOrder(2)] public float BoosterDurationMinutes { get; set; }
    [MemoryPackOrder(3)] public int RevealCharactersCount { get; set; }
}
