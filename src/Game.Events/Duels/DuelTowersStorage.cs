using MemoryPack;

namespace Zarnock.Game.Events.Duels;

/// <summary>How far the player has climbed the towers.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DuelTowersStorage
{
    /// <summary>The settings of the run whose levels are fetched. It may not have begun yet.</summary>
    [MemoryPackOrder(1)] public string CustomDataJson { get; set; } = "";

    [MemoryPackOrder(2)] public Dictionary<string, DuelTowersStorageLevelData> LevelsData { get; set; } = [];
    [MemoryPackOrder(3)] public DuelTowersProgressData ProgressData { get; set; } = new();

    /// <summary>Duels won in all runs.</summary>
    [MemoryPackOrder(4)] public int AllCompletedLevelsCount { get; set; }

    /// <summary>Duels won in this run.</summary>
    [MemoryPackOrder(5)] public int CompletedLevelsCountInBundle { get; set; }

    [MemoryPackOrder(6)] public bool IsInfoPanelShowed { get; set; }
    [MemoryPackOrder(7)] public string CurrentEventId { get; set; } = "";
    [MemoryPackOrder(8)] public bool IsPreviewAnimationPlayed { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DuelTowersStorageLevelData;
