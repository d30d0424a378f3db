using Zarnock.Engine.Platform;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

/// <summary>What travels with every event: the device, its language and its place.</summary>
sealed class RudderStackCustomOptions(GeoData geoData, IGaidProvider gaidProvider)
{
    public Dictionary<string, object?> Context { get; } = [];

    /// <summary>What is known at once is there when this returns; the rest follows the advertisers' id.</summary>
    public async Task Init()
    {
        var device = Device.Current;
        Context["install_id"] = device.Id;
        Context["language"] = Language.Find(device.Language)?.LongCode ?? "und";
        (Context["location_ip"], Context["location_country_code"], Context["location_city"]) = (geoData.Ip, geoData.Country, geoData.City);
        Context["android_adid"] = await gaidProvider.GetGaidAsync();
        (Context["app_id"], Context["platform"]) = (device.AppId, AnalyticsPlatform.Name.ToLowerInvariant());
    }
}

static class AnalyticsPlatform
{
    /// <summary>The platform whose rules hold, as the services write it.</summary>
    public static string Name => Device.Current.Platform == PlatformKind.Android ? "Android" : "iOS";
}
