/*
 * Registers what the location lookup needs, including its startup step IpApiWaiter, and passes the
 * forced region to GeoDataDecorator only when debugging is enabled.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

sealed class IpApiInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<IpApiConfig>();
        Container.Bind<GeoData>();
        Container.Bind<GeoDataDecorator>().WithArguments(DebugSettings.IsEnabled ? GameSettings.Get<IpApiConfig>().DebugForcedRegion : DebugRegion.None);
        Container.Bind<IWaiter, IpApiWaiter>();
    }
}
