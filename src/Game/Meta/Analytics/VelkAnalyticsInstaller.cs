using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

public sealed class VelkAnalyticsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<VelkAnalyticsRemoteConfig>();
        Container.Bind<AdValueActualEvent>();
        Container.BindAll<AnalyticsProvider>();
        Container.BindAll<GameBalanceAnalytics>();
        Container.Signals.Declare<RewardedAdWatchedSignal>(SignalRule.Optional);
        Container.BindAll<CustomUACombinedEvents>();
        Container.BindAll<AnalyticsTypeRemapperController>();
        Container.Bind<IAnalyticsEventDecorator, RewardedFailAnalyticsDecorator>();
        Container.Bind<IAnalyticsEventDecorator, RewardedShowAnalyticsDecorator>();
        Container.Bind<IAnalyticsEventDecorator, RewardedStartAnalyticsDecorator>();

        BindIfMissing<IDeviceBlacklistService, DeviceBlacklistService>();
    }

    void BindIfMissing<TContract, T>() where T : TContract
    {
        if (!Container.Has<TContract>()) Container.Bind<TContract, T>();
    }
}
