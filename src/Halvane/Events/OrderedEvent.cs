namespace Halvane;

/// <summary>An extension point whose callbacks run in a fixed order, lowest key first. It may change while it is being raised.</summary>
public sealed class OrderedEvent
{
    OrderedEventStorage<Action> storage;

    internal bool HasSubscribers => storage.HasSubscribers;

    public void Subscribe(Action callback, int order = 0) => storage.Subscribe(callback, order, int.MaxValue);

    /// <summary>For those whose turn at one key must not depend on when they came: the lower rank goes first, and all go before those without one.</summary>
    internal void Subscribe(Action callback, int order, int rank) => storage.Subscribe(callback, order, rank);

    public void Unsubscribe(Action callback) => storage.Unsubscribe(callback);

    /// <summary>A callback that throws ends the raise.</summary>
    internal void Invoke()
    {
        if (!HasSubscribers) return;
        try
        {
            foreach (var entry in storage.BeginInvoke()) entry.Callback();
        }
        finally
        {
            storage.EndInvoke();
        }
    }

    internal void Release() => storage.Release();
}
