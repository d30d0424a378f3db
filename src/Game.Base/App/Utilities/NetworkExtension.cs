using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Tells whether the internet can be reached.</summary>
public static class NetworkExtension
{
    const float RetrySeconds = 10;

    public static bool CheckInternetConnection() => Device.Current.Reachability != Reachability.None;

    /// <summary>What the device says counts; only when it knows of no network is a site asked.</summary>
    public static async Task<bool> CheckInternetConnectionAsync(CancellationToken token = default)
    {
        if (CheckInternetConnection()) return true;
        using var call = WebCall.Get(GameSettings.Get<NetworkConfig>().InternetCheckUrl);
        await call.SendAsync(token);
        return call.Result == WebResult.Success;
    }

    public static async Task AwaitInternetConnectionAsync(CancellationToken token = default)
    {
        while (!token.IsCancellationRequested && !await CheckInternetConnectionAsync(token)) await Wait.Seconds(RetrySeconds, token);
    }
}
