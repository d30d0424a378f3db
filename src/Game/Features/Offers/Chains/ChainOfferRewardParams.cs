using MemoryPack;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Features.Offers;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferRewardParams
{
    /// <summary>Free, for videos or for money.</summary>
    [MemoryPackOrder(0)] public ECostType PriceType { get; set; }
    [MemoryPackOrder(1)] public string InAppId { get; set; } = "";
    [MemoryPackOrder(2)] public int AdCount { get; set; }
    /// <summary>From when the step before it was taken.</summary>
    [MemoryPackOrder(3)] public float CooldownMinutes { get; set; }
    /// <summary>The step gives the first of these that is of use.</summary>
    [MemoryPackOrder(4)] public List<RewardData> Rewards { get; set; } = [];
}
