/*
 * Answers questions about the endless campaign from its saved storage, read at each call, so the
 * answers follow the progress without any refresh. Only the config name comes from the remote
 * settings.
 */
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Meta;

public sealed class EndlessLevelModeInfo(EndlessStorageModel endlessStorageModel, LevelsLoaderRemoteConfig levelsLoaderRemoteConfig) : ILevelModeInfo
{
    EndlessStorage Storage => endlessStorageModel.Data;

    /// <summary>
    /// The index starts at zero, so it equals the number of levels passed: index 4 means 4
    /// completed and serial number 5.
    /// </summary>
    public int GetAllCompletedLevelsCount() => Storage.CurrentLevelIndex.Value;
    public int GetAttemptsNumber() => Storage.AttemptsCount;
    /// <summary>
    /// Stored on its own, not worked out from the index.
    /// </summary>
    public int GetCurrentLevelNumber() => Storage.CurrentLevelNumber;
    public int GetCurrentThemeNumber() => Storage.CurrentLevelPointer.Value + 1;
    public int GetLevelThemeSerialNumber() => Storage.CurrentLevelIndex.Value + 1;
    public int GetCompletedLevelsCountInChain() => Storage.CurrentLevelIndex.Value;
    public string GetThemeName() => "endless";
    public string GetBundleName() => "endless_bundle";
    public string GetConfigName() => levelsLoaderRemoteConfig.LevelsLoaderCurrentConfig;
    public string GetLevelGameplayTitle() => Terms.Translate("Level N", Storage.CurrentLevelNumber);
    public int GetAttemptsAndRevivesCount() => Storage.AttemptsCount + Storage.RevivesCount;
}
