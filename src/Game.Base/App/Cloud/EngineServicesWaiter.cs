/*
 * Awaits the initialization of the cloud services as one of the waiters and turns its failure into
 * a logged error and false, so no exception gets out.
 */
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>Starts the cloud services before anything asks them.</summary>
sealed class EngineServicesWaiter(ICloudServices services) : AbstractWaiter
{
    public override int Order => -200;

    public override async Task<bool> Execute(CancellationToken token)
    {
        try
        {
            // InitializeAsync takes no token, so cancelling doesn't cut this short.
            await services.InitializeAsync();
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(new InvalidOperationException("The online services can't be started.", e));
            return false;
        }
    }
}
