using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>What the reels have stopped on, and for each whether there is nothing else that it could show.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class QuoteChoiceCurrentLevelData
{
    [MemoryPackOrder(0)] public string BundleId { get; set; } = "";
    [MemoryPackOrder(1)] public EQuoteChoiceMood Mood { get; set; } = EQuoteChoiceMood.None;
    [MemoryPackOrder(2)] public EQuoteChoiceLength Length { get; set; } = EQuoteChoiceLength.None;
    [MemoryPackOrder(3)] public bool IsLastBundle { get; set; }
    [MemoryPackOrder(4)] public bool IsLastMood { get; set; }
    [MemoryPackOrder(5)] public bool IsLastLength { get; set; }

    [MemoryPackIgnore, JsonIgnore] public bool IsEmpty => string.IsNullOrEmpty(BundleId);
}
