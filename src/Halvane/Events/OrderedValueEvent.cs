/*
 * Raises callbacks in key order, leaving sorting and any change made during a raise to
 * OrderedEventStorage.
 */
namespace Halvane;

/// <summary>As <see cref="OrderedEvent"/>, with a value for every callback.</summary>
public sealed class OrderedValueEvent<TArgument>
{
    OrderedEventStorage<Action<TArgument>> storage;

    internal bool HasSubscribers => storage.HasSubscribers;

    public void Subscribe(Action<TArgument> callback, int order = 0) => storage.Subscribe(callback, order, int.MaxValue);
    public void Unsubscribe(Action<TArgument> callback) => storage.Unsubscribe(callback);

    internal void Invoke(TArgument argument)
    {
        if (!HasSubscribers) return;
        try
        {
            foreach (var entry in storage.BeginInvoke()) entry.Callback(argument);
        }
        finally
        {
            // Runs even after a throw; otherwise the raise would count as running and later
            // changes would each allocate an array.
            storage.EndInvoke();
        }
    }
}
