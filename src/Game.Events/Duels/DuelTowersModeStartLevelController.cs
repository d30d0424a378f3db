/*
 * Starts levels in the duel mode: it hands its dependencies to the shared start controller and
 * only tells it which mode it serves, so changes to the sequence itself belong in the base class.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.DuelTowers;
}
