/*
 * Registers the settings, loaders, mode services and signals that levels need with the container.
 * A mode's BaseRemoteLevelsLoader takes a LevelsLoaderController in its constructor, and since
 * that is bound per request, two modes don't share one.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Levels;

/// <summary>Binds what brings levels into the game, whatever their mode.</summary>
public sealed class LevelsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<LevelsLoaderRemoteConfig>();
        Container.BindSettings<ContentLoaderRemoteConfig>();
        Container.BindSettings<PersistentLevelsConfig>();
        Container.BindSettings<PersistentLevelsRemoteConfig>();
        Container.Bind<IContentLoaderCore, ContentLoaderCore>();

        // Each mode has its own, with its own paths.
        Container.Bind<LevelsLoaderController>().PerRequest();
        Container.Bind<LevelsMetafileLoaderController>().PerRequest();
        // Takes the SaveLevelsController, which isn't bound here, to learn which levels have a
        // save and must keep their old text.
        Container.Bind<BegunLevels>();
        Container.Bind<PersistentLevelsController>();
        Container.Bind<EndlessLevelLoaderPathCreator>();
        Container.Bind<ConnectionPopupController>();
        // BaseRemoteLevelsLoader fires it with its mode once levels are loaded, through TryFire.
        Container.Signals.Declare<LevelLoadedSignal>(SignalRule.Optional);
        Container.Signals.DeclareGameplaySignals();

        Container.Bind<LevelModeProvider>();
        Container.Bind<LevelModes>();
        Container.Bind<ILevelModeInfoProvider, LevelModeInfoProvider>();
        Container.Bind<LevelConfigControllerFactory>();
        Container.Bind<IUserVersionProvider, UserVersionProvider>();
        Container.Bind<IPreLoadInit, UserVersionInitializer>();
    }
}
