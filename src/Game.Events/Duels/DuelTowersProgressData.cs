using MemoryPack;

namespace Zarnock.Game.Events.Duels;

/// <summary>The floor of the next duel. It moves on when the player looks at the towers after a win.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DuelTowersProgressData
{
    [MemoryPackOrder(1)] public int CurrentBundleIndex { get; set; }
    [MemoryPackOrder(2)] public int CurrentLevelIndex { get; set; }
    [MemoryPackOrder(3)] public int AttemptsCount { get; set; }
    [MemoryPackOrder(4)] public int RevivesCount { get; set; }

    public void Reset() => CurrentBundleIndex = CurrentLevelIndex = AttemptsCount = RevivesCount = 0;
}
