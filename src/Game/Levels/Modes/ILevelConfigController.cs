namespace Zarnock.Game.Levels;

/// <summary>Knows the level that a mode plays now.</summary>
public interface ILevelConfigController
{
    /// <summary>Null when there is none on the device.</summary>
    BaseLevelData? GetCurrentGameLevelConfig();

    Task<BaseLevelData?> GetCurrentGameLevelConfig(CancellationToken token) => Task.FromResult(GetCurrentGameLevelConfig());
}
