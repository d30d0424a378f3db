namespace Zarnock.Game.App;

/// <summary>A step of the start that has nothing to wait for.</summary>
public abstract class ImmediateWaiter(int order, Action step) : AbstractWaiter
{
    public sealed override int Order => order;

    public sealed override Task<bool> Execute(CancellationToken token)
    {
        step();
        return Task.FromResult(true);
    }
}
