namespace Zarnock.Game.App;

/// <summary>A step of the start as one async method.</summary>
public abstract class AbstractWaiter : IWaiter
{
    public virtual AbstractCommand? GetWaiter() => new TaskCommand(Execute) { OverrideName = GetType().FullName! };

    public abstract int Order { get; }

    public virtual bool IsEssential => false;

    /// <summary>True when the step succeeded.</summary>
    public abstract Task<bool> Execute(CancellationToken token);
}
