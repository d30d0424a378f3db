using MemoryPack;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>What was won in a theme, and what was drawn lately and so waits for the others.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class QuoteChoiceStorageLevelData
{
    [MemoryPackOrder(0)] public string BundleId { get; set; } = "";
    [MemoryPackOrder(1)] public bool IsCompletedInTier { get; set; }
    [MemoryPackOrder(2)] public bool IsFullCompleted { get; set; }
    [MemoryPackOrder(3)] public List<EQuoteChoiceMood> CompletedMoods { get; set; } = [];
    [MemoryPackOrder(4)] public List<EQuoteChoiceLength> CompletedLengths { get; set; } = [];
    [MemoryPackOrder(5)] public bool ExcludeInGeneration { get; set; }
    [MemoryPackOrder(6)] public List<EQuoteChoiceMood> ExcludedInGenerationMoods { get; set; } = [];
    [MemoryPackOrder(7)] public List<EQuoteChoiceLength> ExcludedInGenerationLengths { get; set; } = [];
}
