using MemoryPack;

namespace Zarnock.Game.Features.Offers;

/// <summary>Rewards that are taken one after another, within a time.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferParams
{
    [MemoryPackOrder(0)] public string OfferId { get; set; } = "";
    [MemoryPackOrder(1)] public float DurationHours { get; set; }
    /// <summary>So long after its popup was last seen, it may come again by itself.</summary>
    [MemoryPackOrder(2)] public float ReshowMinutes { get; set; }
    /// <summary>The steps.</summary>
    [MemoryPackOrder(3)] public ChainOfferRewardParams[] OfferParams { get; set; } = [];
}
