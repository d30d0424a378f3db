using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

[Unfinished("the events for those who bring players")]
public sealed class VelkAnalyticsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<VelkAnalyticsRemoteConfig>();
        Container.Bind<AdValueActualEvent>();
        Container.BindAll<AnalyticsProvider>();
        Container.BindAll<GameBalanceAnalytics>();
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
