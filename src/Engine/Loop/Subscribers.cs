namespace Zarnock.Engine.Loop;

/// <summary>
/// Callbacks in the order in which they subscribed. Those added while they run wait for the next time, those removed before their turn
/// are left out, and one that throws is logged and the others still run. Running allocates nothing. Any thread may subscribe.
/// </summary>
public abstract class Subscribers<TCall> where TCall : Delegate
{
    // Never changed in place: a run goes on over the array that it began with.
    TCall[] m_calls = [];

    public int Count => m_calls.Length;

    public void Add(TCall call)
    {
        ArgumentNullException.ThrowIfNull(call);
        TCall[] before;
        do before = m_calls;
        while (Interlocked.CompareExchange(ref m_calls, [.. before, call], before) != before);
    }

    /// <summary>Removes the latest subscription of a callback; one that never subscribed is no error.</summary>
    public void Remove(TCall call)
    {
        TCall[] before, after;
        do
        {
            before = m_calls;
            var index = Array.LastIndexOf(before, call);
            if (index < 0) return;
            after = [.. before[..index], .. before[(index + 1)..]];
        }
        while (Interlocked.CompareExchange(ref m_calls, after, before) != before);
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
