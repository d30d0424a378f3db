namespace Halvane;

/// <summary>One fixed point of every frame, with the callbacks that run there. For the main thread.</summary>
public sealed class Phase
{
    readonly Roster<Action> callbacks = new();

    public int Count => callbacks.Count;

    public TickHandle Add(Action member) => new(callbacks.Add(member));

    /// <summary>Ends a subscription and resets its handle. An inactive handle is ignored.</summary>
    public void Remove(ref TickHandle handle)
    {
        var membership = handle.membership;
        handle = default;
        callbacks.Remove(ref membership);
    }

    /// <summary>Subscribes or unsubscribes, whichever is missing: for work that is needed only at times.</summary>
    public void Toggle(ref TickHandle handle, Action callback, bool active)
    {
        if (handle.IsActive == active) return;
        if (active) handle = Add(callback);
        else Remove(ref handle);
    }

    internal void Tick() => callbacks.Dispatch(new TickInvoker());

    readonly struct TickInvoker : IRosterInvoker<Action>
    {
        public void Invoke(Action member) => member();
    }
}
