using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

[Unfinished("the senders")]
sealed class AnalyticsCoreInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<DefaultParamsProviderRegistry>();
        Container.Bind<AnalyticsTypeRemapper>();
        Container.BindAll<AnalyticsService>();
        Container.Bind<IWaiter, AnalyticsCoreWaiter>();
    }
}

/// <summary>Lets the senders begin.</summary>
sealed class AnalyticsCoreWaiter(AnalyticsService analyticsService) : AbstractWaiter
{
    public override int Order => -75;

    public override Task<bool> Execute(CancellationToken token)
    {
        analyticsService.Initialize();
        return Task.FromResult(true);
    }
}
