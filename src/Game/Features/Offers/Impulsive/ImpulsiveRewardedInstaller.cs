/*
 * Registers the offers of bonuses for a video with the container: settings, trigger factory,
 * reports, core and debug page. The core takes the settings and the factory through its
 * constructor.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Features.Offers;

public sealed class ImpulsiveRewardedInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ImpulsiveRewardedRemoteConfig>();
        Container.Bind<ImpulsiveRewardedTriggerFactory>();
        Container.Bind<ImpulsiveRewardedAnalytics>();
        Container.BindAll<ImpulsiveRewardedAnalyticsProvider>();
        Container.BindAll<ImpulsiveRewardedCore>();
        Container.BindDebugPage<ImpulsiveRewardedDebugGameController>();
    }
}
