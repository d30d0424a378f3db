/*
 * Starts the senders during loading, then requests the advertising id.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Lets the senders begin.</summary>
sealed class AnalyticsCoreWaiter(AnalyticsService analyticsService, IGaidProvider gaidProvider) : AbstractWaiter
{
    public override int Order => -75;

    public override Task<bool> Execute(CancellationToken token)
    {
        analyticsService.Initialize();
        // Not awaited and given no token, so a slow answer does not hold up loading.
        gaidProvider.GetGaidAsync(CancellationToken.None).Forget();
        return Task.FromResult(true);
    }
}
