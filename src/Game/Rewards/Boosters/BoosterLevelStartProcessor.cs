using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>A step on the way into a level that keeps nobody out, and is the same when the level begins anew.</summary>
public abstract class BoosterLevelStartProcessor(int order) : ILevelStartProcessor, ILevelRestartProcessor
{
    public int Order => order;

    public Task<bool> TryStartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token)
    {
        Prepare(levelData, levelMode);
        return Task.FromResult(true);
    }

    public Task<bool> TryRestartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token) => TryStartLevel(levelData, levelMode, token);

    protected abstract void Prepare(BaseLevelData levelData, ELevelMode levelMode);
}
