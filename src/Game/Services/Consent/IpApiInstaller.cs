using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

public sealed class IpApiConfig
{
    /// <summary>Services that tell where a device is, in the order in which they are asked.</summary>
    public string[] GeoApiURLs = [];

    /// <summary>Seconds for each.</summary>
    public int RequestTimeout = 3;

    /// <summary>Counts only together with the debug console.</summary>
    public DebugRegion DebugForcedRegion;
}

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

/// <summary>Looks up the player's country, before he is asked anything.</summary>
sealed class IpApiWaiter(IpApiConfig config, GeoRequest.Factory geoRequestFactory) : AbstractWaiter
{
    public override int Order => -91;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (NetworkExtension.CheckInternetConnection()) await geoRequestFactory.Create(config.RequestTimeout, config.GeoApiURLs).Request(token);
        return true;
    }
}
