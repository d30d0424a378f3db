using MemoryPack;

namespace Zarnock.Game.Levels;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelSegmentationAnalyticsData
{
    /// <summary>The weight of the mask that is played; −1 until it was worked out.</summary>
    [MemoryPackOrder(0)] public float Contribution { get; set; } = -1;

    /// <summary>The weight of the mask that would have suited the player best, whether the level has it or not.</summary>
    [MemoryPackOrder(1)] public float ContributionCalculated { get; set; }
    [MemoryPackOrder(2)] public float KnackScoreAverage { get; set; }

    /// <summary>There was a choice, but no results to go by.</summary>
    [MemoryPackOrder(3)] public bool ForceDefaultCodeType { get; set; }
    [MemoryPackOrder(4)] public List<float> ResultPreviousList { get; set; } = [];
    [MemoryPackOrder(5)] public List<float> ContributionPreviousList { get; set; } = [];
}
