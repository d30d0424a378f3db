using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Offers;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferRewardStatus
{
    [MemoryPackOrder(0)] public bool IsRewardClaimed { get; set; }
    /// <summary>Its turn has come; it may still have to wait.</summary>
    [MemoryPackOrder(1)] public bool IsRewardUnlocked { get; set; }
    [MemoryPackOrder(2)] public bool IsUnlockEventSent { get; set; }
    [MemoryPackOrder(3)] public int AdWatchedCount { get; set; }
    /// <summary>When its turn came.</summary>
    [HappenedAt, MemoryPackOrder(4)] public StoredTimestamp AvailableTimestamp { get; set; }
}
