using R3;

namespace Zarnock.Game.Rewards;

/// <summary>What the rules of a level ask about its boosters. <see cref="LevelBoosterCore"/> is for those who give them.</summary>
public interface ILevelBoosterCore
{
    ReactiveCommand<EGameBoosterType> BoosterActivatedCommand { get; }

    /// <summary>It has arrived, and is not spent.</summary>
    bool IsBoosterActive(EGameBoosterType type);

    /// <summary>How much the level's boosters of a kind grant together, also those that are still to arrive.</summary>
    int GetActiveBoosterCount(EGameBoosterType type);
}
