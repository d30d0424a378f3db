using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Loads again what could not be loaded: after 2, 4, 8 … and at most 64 seconds, and never without a network.</summary>
public sealed class AdReload(Action load, CancellationToken token)
{
    int m_request;

    /// <summary>Since the last load that worked.</summary>
    public int Attempts { get; private set; }

    public void Reset() => Attempts = 0;

    /// <summary>Takes the place of one that still waits.</summary>
    public void Retry(double? seconds = null)
    {
        Attempts++;
        LoadLater(seconds ?? 1 << Math.Min(Attempts, 6), ++m_request).Forget();
    }

    async Task LoadLater(double seconds, int request)
    {
        await NetworkExtension.AwaitInternetConnectionAsync(token);
        await Wait.UnscaledSeconds(seconds, token);
        if (request == m_request) load();
    }
}
