using MemoryPack;
using R3;

namespace Zarnock.Game.Flow;

/// <summary>How far the player is in the endless campaign.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EndlessLevelsData
{
    /// <summary>Kept for older versions; nothing reads it.</summary>
    [MemoryPackOrder(0)] public int AttemptsLevelIndex { get; set; } = -1;
    [MemoryPackOrder(1)] public int AttemptsCount { get; set; }
    [MemoryPackOrder(2)] public int RevivesCount { get; set; }

    /// <summary>The menu has counted the attempt already, so that the level must not count it again.</summary>
    [MemoryPackOrder(3)] public bool AttemptsCountIncreased { get; set; }

    /// <summary>The level was lost and not revived yet: the pointer may have to move past it.</summary>
    [MemoryPackOrder(4)] public bool IsIncreasePointerRequired { get; set; }
    [MemoryPackOrder(5)] public string IncreasePointerRequiredLevelId { get; set; } = "";

    /// <summary>How many levels the player has completed.</summary>
    [MemoryPackOrder(6), MemoryPackAllowSerialize] public ReactiveProperty<int> CurrentLevelIndex { get; set; } = new(0);

    /// <summary>Where in the chain the current level is: ahead of the index once levels were skipped. −1 until the game was first entered.</summary>
    [MemoryPackOrder(7), MemoryPackAllowSerialize] public ReactiveProperty<int> CurrentLevelPointer { get; set; } = new(-1);

    /// <summary>The furthest that the pointer has been.</summary>
    [MemoryPackOrder(8), MemoryPackAllowSerialize] public ReactiveProperty<int> LastMaxLevelPointer { get; set; } = new(0);

    /// <summary>Places in the chain that were skipped after a defeat, the oldest first.</summary>
    [MemoryPackOrder(9)] public List<int> FailedLevelIndexesList { get; set; } = [];

    /// <summary>How many levels the campaign had when the player was thanked for solving them all.</summary>
    [MemoryPackOrder(10)] public int LevelsAtFarewell { get; set; }

    /// <summary>As the player counts.</summary>
    [MemoryPackIgnore] public int CurrentLevelNumber => CurrentLevelIndex.Value + 1;
}
