using MemoryPack;

namespace Zarnock.Game.Events.Shared;

/// <summary>One field of rivals. Their pace is a multiple of the player's own.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BotsCategoryData
{
    const int MostWeeks = 520;

    [MemoryPackOrder(0)] public string CategoryName { get; set; } = "Default";

    /// <summary>The player is taken to win at least so many levels a day.</summary>
    [MemoryPackOrder(1)] public int CompletedLevelsMin { get; set; }

    /// <summary>The best of so many past weeks counts. Nobody has played for longer than some years.</summary>
    [MemoryPackOrder(2)] public int AnalysisWeekCount { get; set => field = Math.Clamp(value, 0, MostWeeks); }

    /// <summary>One for each rival.</summary>
    [MemoryPackOrder(3)] public BotData[] BotsSettings { get; set => field = value ?? []; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BotData
{
    /// <summary>Its levels at the end, as a multiple of the player's.</summary>
    [MemoryPackOrder(0)] public float BoostCoefficient { get; set; }

    /// <summary>1 is an even pace, more a late spurt, less an early start.</summary>
    [MemoryPackOrder(1)] public float CurveCoefficient { get; set; }
}
