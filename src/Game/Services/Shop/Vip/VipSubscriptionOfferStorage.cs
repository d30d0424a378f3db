/*
 * Keeps between sessions when the pass was last offered, when its last gift was taken, and until
 * when it runs. The members are saved under their order numbers, so a number must not be given to
 * another member once saves exist.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class VipSubscriptionOfferStorage
{
    [HappenedAt, MemoryPackOrder(0)] public StoredTimestamp LastShowedTimestamp { get; set; } = -1;
    [HappenedAt(IsByGameClock = true), MemoryPackOrder(1)] public StoredTimestamp LastReceiveRewardTimestamp { get; set; } = -1;
    [MemoryPackOrder(2)] public bool IsSubscriptiobBought { get; set; }

    /// <summary>When the pass runs out.</summary>
    [DueAt(IsByGameClock = true), MemoryPackOrder(3)] public StoredTimestamp TimeToEnableAdsTimestamp { get; set; } = -1;

    /// <summary>
    /// The end itself no longer counts: a pass that runs out at 1000 is active at 999 and not at
    /// 1000.
    /// </summary>
    public bool IsActive(long timestamp) => IsSubscriptiobBought && timestamp < TimeToEnableAdsTimestamp;
}

[StoredAs("Zarnock.Shop.VipSubscriptionOfferStorageModel")]
public sealed class VipSubscriptionOfferStorageModel : BinaryDataModel<VipSubscriptionOfferStorage>, IAutoBindDataModel, IAutoLoadDataModel;
