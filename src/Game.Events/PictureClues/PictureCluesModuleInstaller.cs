using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>The next level and its picture are there, and the menu offers them.</summary>
public sealed record PictureCluesBundleLoadedSignal;

/// <summary>Binds the levels in which a picture stands for some words.</summary>
public sealed class PictureCluesModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<PictureCluesRemoteConfig>();
        Container.BindAll<PictureCluesModuleCore>();
        Container.Bind<PictureCluesDataProvider>();
        Container.Bind<PictureCluesImageLoader>();
        Container.Bind<PictureCluesLevelLoaderPathCreator>();
        Container.BindAll<PictureCluesRemoteLevelsLoader>();
        Container.Bind<PictureCluesBundleLoaderController>();
        Container.Bind<IQuoteElsewhere, PictureQuotes>();
        Container.Signals.Declare<PictureCluesBundleLoadedSignal>(SignalRule.Optional);
        Container.BindPool<PictureCluesWordController, PictureCluesWordsPool>(new PictureCluesWordTemplate(), group: "PictureClues/Words");
        Container.Bind<PictureCluesAnalytics>();
        Container.BindInterfaces<PictureCluesActivationElement>();
        Container.BindPart(ScreenPlace.MenuCards, PictureClueMenuTemplate.Create);
        Container.BindTutorial<PicturesLessonPanel>(PicturesLessonTemplate.Id, new PictureCluesTutorialTracker(),
            new TutorialNotCompletedCondition(PicturesLessonTemplate.Id), new PictureCluesShowCondition(), new PopupHasRoomCondition());
        Container.BindDebugPage<PictureCluesDebugGameController>();

        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.PictureClues)
        {
            Info = static container => container.Create<PictureCluesLevelModeInfo>(),
            Levels = static container => container.Create<PictureCluesLevelConfigController>(),
            Start = static container => container.Create<PictureCluesModeStartLevelController>(),
            Board = static container => container.Create<PictureCluesGameplayFactory>(),
            GamePanel = typeof(PictureCluesGamePanel),
            AutoPlay = static container => container.Create<PictureCluesModeTestBehaviour>(),
        });
    }
}
