using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

/// <summary>Binds the way into a level and back, and what its screens share.</summary>
public sealed class FlowInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<StartLevelControllerFactory>();
        Container.Bind<IStartLevelManager, StartLevelManager>();
        Container.Bind<IRestartLevelController, RestartLevelController>();
        Container.BindSettings<GameplayLoadingRemoteConfig>();
        Container.Bind<IGameplayLoadingCore, GameplayLoadingCore>();
        Container.Bind<IStartLevelModeFacade, StartLevelModeFacade>();

        Container.Bind<ICountersContainer, CountersContainer>();
        Container.Rebind<ICompletedLevelsCountProvider, CompletedLevelsCountProvider>();
        Container.Bind<IAttemptsCountProvider, AttemptsCountProvider>();

        Container.Bind<IGamePanelShowProcessor, GamePanelShowProcessor>();
        Container.Bind<IGamePanelActivationElementsContainer, GamePanelActivationElementsContainer>();

        Container.BindInterfaces<ComplexLevelPreviewActivationElement>();
        Container.Bind<ILevelExitProcessor, LevelExitProcessor>();
        Container.Bind<ILevelExitBehaviour, DefaultLevelExitBehaviour>();

        Container.Signals.Declare<UpdateCachedSettingsSignal>(SignalRule.Optional);

        // Everybody may ask for these: in a process that plays several games, each begins at the menu.
        GameHost.Current.Ended.Add(GameStateProvider.Reset);
        GameHost.Current.Ended.Add(LevelDataProvider.Reset);
    }
}
