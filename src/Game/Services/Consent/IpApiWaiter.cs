using Zarnock.Game.App;

namespace Zarnock.Game.Services;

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
