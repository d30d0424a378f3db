using Zarnock.Engine.Composition;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

[Unfinished("the senders, and what every event tells")]
sealed class AnalyticsCoreInstaller : Installer
{
    public override void InstallBindings() => Container.Bind<IAnalytics, AnalyticsService>();
}
