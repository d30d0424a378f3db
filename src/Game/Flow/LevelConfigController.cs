using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Tells which level comes next in a mode.</summary>
public sealed class LevelConfigController(LevelConfigControllerFactory levelConfigControllerFactory, LevelModeProvider levelModeProvider)
{
    /// <summary>Null when there is none on the device.</summary>
    /// <exception cref="NullReferenceException">The mode has no levels.</exception>
    public BaseLevelData? GetCurrentLevelData(ELevelMode levelMode) => levelConfigControllerFactory.GetCurrentController(levelMode).GetCurrentGameLevelConfig();

    public Task<BaseLevelData?> GetCurrentLevelData(ELevelMode levelMode, CancellationToken token) =>
        levelConfigControllerFactory.GetCurrentController(levelMode).GetCurrentGameLevelConfig(token);

    public BaseLevelData? GetCurrentConfig() => GetCurrentLevelData(levelModeProvider.GetCurrentLevelMode());
}
