using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>The id under which advertisers know the device.</summary>
public interface IGaidProvider
{
    /// <summary>Empty when there is none.</summary>
    Task<string> GetGaidAsync(CancellationToken token = default);

    bool TryGetGaidIfResolved(out string? gaid);
}

/// <summary>The part of the operating system that knows that id.</summary>
public interface IAdvertisingIdSource
{
    /// <summary>May take long, and may fail. It is called on a thread of its own.</summary>
    string ReadId();
}

/// <summary>Asks the system once. Who gives up waiting doesn't end the lookup for the others.</summary>
sealed class GaidProvider(IAdvertisingIdSource source) : IGaidProvider
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Analytics);
    Task<string>? m_lookup;

    public Task<string> GetGaidAsync(CancellationToken token = default) => (m_lookup ??= ResolveAsync()).WaitAsync(token);

    public bool TryGetGaidIfResolved(out string? gaid)
    {
        gaid = m_lookup is { IsCompletedSuccessfully: true, Result: { Length: > 0 } known } ? known : null;
        m_logger.LogTrace($"GAID already resolved: {gaid is not null}");
        return gaid is not null;
    }

    async Task<string> ResolveAsync()
    {
        m_logger.LogDebug("GAID not resolved, trying to resolve it in background thread");
        try
        {
            var gaid = await Background.Run(source.ReadId);
            m_logger.LogDebug("GAID resolved successfully");
            return gaid;
        }
        catch (Exception e)
        {
            m_logger.LogError($"Error while receiving GAID: {e}");
            return "";
        }
    }
}
