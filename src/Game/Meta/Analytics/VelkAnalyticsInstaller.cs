/*
 * Registers the analytics settings, reporters and start-up controllers of this game with the
 * container.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

public sealed class VelkAnalyticsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<VelkAnalyticsRemoteConfig>();
        Container.Bind<AdValueActualEvent>();
        Container.BindAll<AnalyticsProvider>();
        Container.BindAll<GameBalanceAnalytics>();
        Container.BindAll<CustomUACombinedEvents>();
        Container.BindAll<AnalyticsTypeRemapperController>();
        // The three decorators share one interface and differ only in the event name they answer
        // for, so a further event needs its own class and binding here.
        Container.Bind<IAnalyticsEventDecorator, RewardedFailAnalyticsDecorator>();
        Container.Bind<IAnalyticsEventDecorator, RewardedShowAnalyticsDecorator>();
        Container.Bind<IAnalyticsEventDecorator, RewardedStartAnalyticsDecorator>();
    }
}
