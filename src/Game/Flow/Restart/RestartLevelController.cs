using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>What a start sets up for a level, and a new beginning after a defeat has to set up again.</summary>
public interface ILevelRestartProcessor : IOrder
{
    /// <summary>The answer keeps nobody out: the level is open already.</summary>
    Task<bool> TryRestartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token);
}

public interface IRestartLevelController
{
    Task TryRestartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token = default);
}

public sealed class RestartLevelController(List<ILevelRestartProcessor> processors) : IRestartLevelController
{
    public async Task TryRestartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token = default)
    {
        foreach (var processor in processors.InOrder().ToArray()) await processor.TryRestartLevel(levelData, levelMode, token);
    }
}
