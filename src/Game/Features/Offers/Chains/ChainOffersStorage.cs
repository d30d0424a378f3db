using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Offers;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOffersStorage
{
    /// <summary>That which runs, or ran last.</summary>
    [MemoryPackOrder(0)] public string? OfferId { get; set; } = "";
    [MemoryPackOrder(1)] public bool IsOfferExpired { get; set; }
    /// <summary>The last step that the player has seen ready.</summary>
    [MemoryPackOrder(2)] public int LastShownAvailableIndex { get; set; } = -1;
    [HappenedAt, MemoryPackOrder(3)] public StoredTimestamp ActivateDateTimestamp { get; set; }
    [DueAt, MemoryPackOrder(4)] public StoredTimestamp FinishDateTimestamp { get; set; }
    [HappenedAt, MemoryPackOrder(5)] public StoredTimestamp ShowDateTimestamp { get; set; }
    [MemoryPackOrder(6)] public List<ChainOfferRewardStatus> RewardsStatus { get; set; } = [];
    [MemoryPackOrder(7)] public List<ChainOfferActivityInfo> OffersActivities { get; set; } = [];
    /// <summary>The settings as they were when the chain began: it does not change under the player's hands.</summary>
    [MemoryPackOrder(8)] public ChainOffersCacheData? CacheData { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOffersCacheData
{
    [MemoryPackOrder(0)] public ChainOffersRemoteData RemoteData { get; set; } = new();
    /// <summary>Stays empty: the days are always those of the present settings.</summary>
    [MemoryPackOrder(1)] public ChainOffersScheduleData ScheduleData { get; set; } = new();
}
