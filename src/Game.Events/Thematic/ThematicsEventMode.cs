using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Thematic;

// What the game needs to know in order to play the levels of a picture book.

public sealed class ThematicsEventLevelModeInfo(ThematicsEventController books) : BaseBookLevelModeInfo(books, "thematics_event");

public sealed class ThematicsEventLevelConfigController(ThematicsRemoteEventLevelsLoader levels) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();
}

public sealed class ThematicsEventModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.ThematicEvent;
}

public sealed class ThematicsEventGamePlayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.ThematicEvent;
}

public sealed class ThematicsEventSaveController : BaseSaveController;

public sealed class ThematicsEventGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, ThematicsEventEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, ThematicsEventSaveController>();
        Container.Bind(typeof(ThematicsEventGamePlayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
