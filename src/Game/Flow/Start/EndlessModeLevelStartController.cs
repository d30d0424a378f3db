using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

public sealed class EndlessModeLevelStartController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor, EndlessLevelsCountProvider levelsCountProvider)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.Endless;

    protected override bool CanStartLevel() => levelsCountProvider.EndlessLevelsExists;
}
