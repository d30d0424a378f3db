using Zarnock.Engine;

namespace Zarnock.Game.Rewards;

/// <summary>All boosters, those of a level and those that last longer.</summary>
public interface IGameBoosterCore
{
    bool IsGameBoosterActive(EGameBoosterType type);

    /// <summary>The boosters of the level have done their work.</summary>
    void UseBoosters();
}

[Unfinished("boosters that outlast a level")]
public sealed class GameBoosterCore(ILevelBoosterCore levelBoosterCore) : IGameBoosterCore
{
    public bool IsGameBoosterActive(EGameBoosterType type) => levelBoosterCore.IsBoosterActive(type);

    public void UseBoosters() { }
}
