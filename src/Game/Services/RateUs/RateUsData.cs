using MemoryPack;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RateUsData
{
    /// <summary>Levels to be completed before a player who declined is asked again.</summary>
    [MemoryPackOrder(0)] public int CurrentCooldown { get; set; }

    /// <summary>The last answer: 1 to 5 stars, or -1.</summary>
    [MemoryPackOrder(1)] public int UserInGameRating { get; set; } = -1;
    [MemoryPackOrder(2)] public int ShowedTimes { get; set; }
    [MemoryPackOrder(3)] public bool IsRatingApplied { get; set; }
    [MemoryPackOrder(4)] public bool IsRateUsShowed { get; set; }
    [MemoryPackOrder(5)] public RateUsDebugData RateUsDebugData { get; set; } = new();
}

/// <summary>What a tester has put in place of the settings.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RateUsDebugData
{
    [MemoryPackOrder(0)] public bool UseDebugValues { get; set; }
    [MemoryPackOrder(1)] public int DebugLevelToShow { get; set; }
    [MemoryPackOrder(2)] public int RatingForThanksAction { get; set; } = 4;
    [MemoryPackOrder(3)] public int RatingForOpenNativeAction { get; set; } = 5;
}
