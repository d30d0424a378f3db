/*
 * Ties the calendar to the start of a level: one class gives the shared start logic its mode, the
 * other takes the data of the level from the bundle provider.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

public sealed class MonthlyModeLevelStartController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.MonthlyEvent;
}

public sealed class MonthlyLevelConfigController(MonthlyLevelBundleProvider bundleProvider) : ILevelConfigController
{
    /// <summary>
    /// Null is a possible answer, so a caller must be ready for having no level.
    /// </summary>
    public BaseLevelData? GetCurrentGameLevelConfig() => bundleProvider.GetCurrentLevelData();
}
