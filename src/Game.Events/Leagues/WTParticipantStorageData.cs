using MemoryPack;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The player or a rival.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WTParticipantStorageData
{
    [MemoryPackOrder(0)] public string Name { get; set; } = "";
    [MemoryPackOrder(1)] public int Score { get; set; }

    /// <summary>From 1; 0 before the first rating.</summary>
    [MemoryPackOrder(2)] public int Place { get; set; }

    /// <summary>Only of rivals.</summary>
    [MemoryPackOrder(3)] public int CompletedLevels { get; set; }
}
