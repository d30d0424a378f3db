namespace Halvane;

/// <summary>As <see cref="OrderedEvent"/>, with a context that each callback may change for the next one and for whoever raised it.</summary>
public sealed class OrderedEvent<TContext> where TContext : struct
{
    OrderedEventStorage<OrderedEventHandler<TContext>> storage;

    internal bool HasSubscribers => storage.HasSubscribers;

    public void Subscribe(OrderedEventHandler<TContext> callback, int order = 0) => storage.Subscribe(callback, order, int.MaxValue);

    /// <inheritdoc cref="OrderedEvent.Subscribe(Action, int, int)"/>
    internal void Subscribe(OrderedEventHandler<TContext> callback, int order, int rank) => storage.Subscribe(callback, order, rank);

    public void Unsubscribe(OrderedEventHandler<TContext> callback) => storage.Unsubscribe(callback);

    internal void Invoke(ref TContext context)
    {
        if (!HasSubscribers) return;
        try
        {
            foreach (var entry in storage.BeginInvoke()) entry.Callback(ref context);
        }
        finally
        {
            storage.EndInvoke();
        }
    }

    internal void Release() => storage.Release();
}
