/*
 * Loads the revenue segments before Init, whose first check needs them, and returns true even if
 * none came.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

sealed class CombinedEventsWaiter(CombinedEvents combinedEvents, CombinedEventsJSONLoader loader) : AbstractWaiter
{
    public override int Order => -59;

    public override async Task<bool> Execute(CancellationToken token)
    {
        await loader.Load(token);
        combinedEvents.Init();
        return true;
    }
}
