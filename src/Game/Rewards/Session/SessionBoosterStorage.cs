using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Rewards;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SessionBoosterStorage
{
    /// <summary>The player's own day to which the two counts belong.</summary>
    [MemoryPackOrder(0)] public StoredTimestamp CurrentDateTimestamp { get; set; } = -1;
    /// <summary>Those won without these boosters.</summary>
    [MemoryPackOrder(1)] public int CurrentCompletedLevels { get; set; }
    [MemoryPackOrder(2)] public bool IsActivated { get; set; }
    [DueAt(IsByGameClock = true), MemoryPackOrder(3)] public StoredTimestamp DeactivateTimestamp { get; set; } = -1;
    /// <summary>Those that are active, or offered.</summary>
    [MemoryPackOrder(4)] public List<string> ActivatedBoostersList { get; set; } = [];
    /// <summary>One less than the player took today.</summary>
    [MemoryPackOrder(5)] public int ReactivateCount { get; set; } = -1;
    [DueAt(IsByGameClock = true), MemoryPackOrder(6)] public StoredTimestamp CooldownEndedTimestamp { get; set; } = -1;
    [MemoryPackOrder(7)] public bool IsBoostersActivated { get; set; }
}
