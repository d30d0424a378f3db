namespace Zarnock.Engine.Loop;

/// <summary>
/// Callbacks in the order in which they subscribed. Those added while they run wait for the next time, those removed before their turn
/// are left out, and one that throws is logged and the others still run. Running allocates nothing.
/// </summary>
public abstract class Subscribers<TCall> where TCall : Delegate
{
    // Never changed in place: a run goes on over the array that it began with.
    TCall[] m_calls = [];

    public int Count => m_calls.Length;

    public void Add(TCall call)
    {
        ArgumentNullException.ThrowIfNull(call);
        m_calls = [.. m_calls, call];
    }

    /// <summary>Removes the latest subscription of a callback; one that never subscribed is no error.</summary>
    public void Remove(TCall call)
    {
        var index = Array.LastIndexOf(m_calls, call);
        if (index >= 0) m_calls = [.. m_calls[..index], .. m_calls[(index + 1)..]];
    }

    private protected void Run<T>(Action<TCall, T> invoke, T value)
    {
        var calls = m_calls;
        foreach (var call in calls)
        {
            if (m_calls != calls && !m_calls.Contains(call)) continue;
            try
            {
                invoke(call, value);
            }
            catch (Exception e)
            {
                Log.Exception(e, call.Target);
            }
        }
    }
}

/// <summary>A point of the frame, or a notice, that anything can hook.</summary>
public sealed class Hook : Subscribers<Action>
{
    public void Run() => Run(static (call, _) => call(), 0);
}

/// <summary>A notice that says something.</summary>
public sealed class Hook<T> : Subscribers<Action<T>>
{
    public void Run(T value) => Run(static (call, v) => call(v), value);
}
