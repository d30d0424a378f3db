using R3;
using Zarnock.Engine;

namespace Zarnock.Game.Rewards;

/// <summary>The boosters of the level that is played.</summary>
[Unfinished("adding, activating and using boosters")]
public interface ILevelBoosterCore
{
    ReactiveCommand<EGameBoosterType> BoosterActivatedCommand { get; }

    bool IsBoosterActive(EGameBoosterType type);

    /// <summary>How much the level's boosters of a kind grant together.</summary>
    int GetActiveBoosterCount(EGameBoosterType type);
}

[Unfinished("there are no boosters yet")]
public sealed class LevelBoosterCore : ILevelBoosterCore
{
    public ReactiveCommand<EGameBoosterType> BoosterActivatedCommand { get; } = new();

    public bool IsBoosterActive(EGameBoosterType type) => false;

    public int GetActiveBoosterCount(EGameBoosterType type) => 0;
}
