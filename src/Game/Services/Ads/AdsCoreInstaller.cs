/*
 * Registers what advertisements need while no network is installed, with AdsSimulator answering
 * for IAds.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Binds advertisements without a network: they are simulated until one is installed.</summary>
public sealed class AdsCoreInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AdsData>();
        Container.Bind<AdsSimulationConfig>();
        Container.Bind<IAds, AdsSimulator>();
        Container.Bind<IAdsStateChecker, AdsStateCheckerUi>();
        Container.Bind<VideoRewardsComparer>();
        // A checker bound earlier wins, so an installer that brings its own has to run before this
        // one.
        if (!Container.Has<IAdsAllowedChecker>()) Container.Bind<IAdsAllowedChecker, DefaultAdsAllowedChecker>();
        Container.BindDebugPanel<AdsDebugPanel>();
    }
}
