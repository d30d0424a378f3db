using Zarnock.Game.App;

namespace Zarnock.Game.Events.Shared;

/// <summary>Doesn't wait for what is fetched.</summary>
public abstract class BaseEventBundleWaiter(BaseEventBundlePreLoadInit preLoadInit) : AbstractWaiter
{
    public override int Order => -49;

    public override Task<bool> Execute(CancellationToken token)
    {
        preLoadInit.PostLoadInit();
        return Task.FromResult(true);
    }
}
