/*
 * Registers the settings, provider, analytics, module and debug page of the offer chains, so that
 * the container can supply them.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Features.Offers;

public sealed class ChainOffersInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ChainOffersConfig>();
        Container.Bind<ChainOffersProvider>();
        Container.Bind<ChainOffersAnalytics>();
        // The module also implements IPreLoadInit and IEverySecondTickable, hence BindAll and not
        // Bind.
        Container.BindAll<ChainOffersModule>();
        Container.BindDebugPage<ChainOffersDebugInitializer>();
    }
}
