namespace Zarnock.Game.Rewards;

/// <summary>What the game asks about all boosters, those of a level and those that last longer.</summary>
public interface IGameBoosterCore
{
    bool IsGameBoosterActive(EGameBoosterType type);

    /// <summary>The boosters of the level have done their work.</summary>
    void UseBoosters();
}
