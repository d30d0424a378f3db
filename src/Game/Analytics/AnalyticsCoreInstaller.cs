/*
 * Binds the shared parts of analytics, declares the signals for revenue and watched ads, and adds
 * the waiter that starts it all.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Binds what takes events. Each service that gets them has an installer of its own.</summary>
sealed class AnalyticsCoreInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<DefaultParamsProviderRegistry>();
        Container.Bind<AnalyticsTypeRemapper>();
        Container.BindAll<AnalyticsService>();
        // Asked while binding, so a source that is bound after this point would still leave the
        // null provider in place.
        if (Container.Has<IAdvertisingIdSource>()) Container.Bind<IGaidProvider, GaidProvider>();
        else Container.Bind<IGaidProvider, NullGaidProvider>();
        Container.Signals.Declare<CumulativeRevenueUpdate>(SignalRule.Optional);
        Container.Signals.Declare<InterWatchedUpdate>(SignalRule.Optional);
        Container.Signals.Declare<RewardVideoWatchedUpdate>(SignalRule.Optional);
        Container.Bind<IWaiter, AnalyticsCoreWaiter>();
    }
}
