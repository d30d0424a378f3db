/*
 * Starts the RudderStack sender and then the test device check. TryInitializeAsync makes a single
 * try and reports whether it worked; InitializeBackground switches the sender to caching and
 * repeats until it succeeds or the failure is permanent.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>
/// Only Permanent ends the background tries; Timeout, Transient and Unknown are all tried again.
/// </summary>
enum InitFailureKind
{
    Cancelled = 0,
    Timeout = 1,
    Transient = 2,
    /// <summary>Trying again would end the same.</summary>
    Permanent = 3,
    Unknown = 4,
}

/// <summary>Starts the client: once while the game loads, and then at ever longer intervals.</summary>
sealed class RudderStackIniter(RudderStackAnalyticsSender sender, AnalyticsRudderStackConfig config, TestDeviceFlagResolver flagResolver)
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.RudderStack);

    public async Task<bool> TryInitializeAsync(CancellationToken token)
    {
        var result = await sender.TryInitializeAsync(token);
        if (result.Success) flagResolver.Run().Forget();
        else if (result.FailureKind == InitFailureKind.Cancelled) m_logger.LogWarning("RudderStack init cancelled");
        else m_logger.LogError(result.FailureKind == InitFailureKind.Timeout ? "RudderStack init timeout" : $"RudderStack init failed: {result.Exception}");
        return result.Success;
    }

    public async Task InitializeBackground()
    {
        // Comes before the first pause, so that events sent while waiting are saved.
        sender.StartCaching();
        // Doubles up to the limit: with 3 and 120 the pauses are 3, 6, 12, 24, 48, 96, and then
        // 120 each time. The number of tries has no limit.
        for (var pause = config.BackgroundInitCooldownSec; ; pause = Math.Min(2 * pause, config.MaxBackgroundInitSec))
        {
            await Wait.UnscaledSeconds(pause);
            var result = await sender.TryInitializeAsync();
            if (result.Success) break;
            if (result.FailureKind == InitFailureKind.Permanent)
            {
                m_logger.LogError($"RudderStack init error permanent. Will not try again.\n{result.Exception}");
                // Caching stays on, so later events are still saved.
                return;
            }
            m_logger.LogWarning($"RudderStack background init error: {result.Exception}");
        }
        await flagResolver.Run();
    }
}
