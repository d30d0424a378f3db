/*
 * Answers the general questions about a mode's progress from the picture mode's storage, and names
 * the mode to the common start of a level. One zero-based index serves as both the count of
 * completed levels and the position of the current one.
 */
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesLevelModeInfo(PictureCluesStorageModel storageModel, PictureCluesRemoteConfig remoteConfig) : ILevelModeInfo
{
    PictureCluesStorage Storage => storageModel.Data;

    public int GetAllCompletedLevelsCount() => Storage.CurrentLevelIndex;
    public int GetAttemptsNumber() => Storage.AttemptsCount;
    /// <summary>
    /// With index 4, four levels are completed and the fifth is being played.
    /// </summary>
    public int GetCurrentLevelNumber() => Storage.CurrentLevelIndex + 1;
    /// <summary>
    /// The mode has no themes of several levels, so the level number stands in for the theme's.
    /// </summary>
    public int GetCurrentThemeNumber() => GetCurrentLevelNumber();
    public int GetLevelThemeSerialNumber() => GetCurrentLevelNumber();
    public int GetCompletedLevelsCountInChain() => Storage.CurrentLevelIndex;
    public string GetThemeName() => "picture_clues";
    /// <summary>
    /// The same id under which the end of a level records its completion, so the two must change
    /// together.
    /// </summary>
    public string GetBundleName() => PictureCluesConstants.BundleId;
    public string GetConfigName() => remoteConfig.LoaderData.ConfigName;
    public string GetLevelGameplayTitle() => Terms.Translate("Level N", GetCurrentLevelNumber());
    /// <summary>
    /// 2 attempts and 1 revive give 3; a win sets both back to 0.
    /// </summary>
    public int GetAttemptsAndRevivesCount() => Storage.AttemptsCount + Storage.RevivesCount;
}

public sealed class PictureCluesModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.PictureClues;
}
