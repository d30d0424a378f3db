/*
 * Binds the settings, state proxy, result screen and level sources of the core. The level loader
 * and the levels provider are left to GameCoreModule, because they depend on GameCoreMode.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

public sealed class GameCoreInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<GameCoreConfig>();
        Container.BindSettings<GameCoreAnalyticsConfig>();
        Container.BindSettings<LevelsConfig>();
        Container.BindSettings<LevelsConfigAddressable>();
        Container.BindSettings<LevelsRemoteConfig>();
        Container.BindAll<StateManagerProxy>();
        // LevelEndState fires the session object itself as a signal, so its class is declared
        // here.
        Container.Signals.Declare<SessionArgs>(SignalRule.Optional);
        Container.BindSettings<LevelMultipliersConfig>();
        Container.BindInterfaces<ResultScreenController>();
        Container.BindAll<ResultScreenSessionFiller>();
        // Both bundle providers are bound in either mode.
        Container.Bind<LevelsBundleProvider>();
        Container.Bind<RemoteLevelsBundleProvider>();
        Container.Bind<LevelsParser>();

    }
}
