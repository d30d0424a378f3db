namespace Zarnock.Engine.Loop;

/// <summary>
/// Callbacks in the order in which they subscribed. Those added while they run wait for the next time, those removed before their turn
/// are left out. Running allocates nothing.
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

    private protected TCall[] Calls => m_calls;

    private protected bool IsStillDue(TCall[] began, TCall call) => m_calls == began || Array.IndexOf(m_calls, call) >= 0;
}

/// <summary>A point of the frame, or a notice, that anything can hook. A subscriber that throws is logged and the others still run.</summary>
public sealed class Hook : Subscribers<Action>
{
    public void Run()
    {
        var calls = Calls;
        foreach (var call in calls)
        {
            if (!IsStillDue(calls, call)) continue;
            try
            {
                call();
            }
            catch (Exception e)
            {
                Log.Exception(e, call.Target);
            }
        }
    }
}

/// <summary>A notice that says something. A subscriber that throws is logged and the others still run.</summary>
public sealed class Hook<T> : Subscribers<Action<T>>
{
    public void Run(T value)
    {
        var calls = Calls;
        foreach (var call in calls)
        {
            if (!IsStillDue(calls, call)) continue;
            try
            {
                call(value);
            }
            catch (Exception e)
            {
                Log.Exception(e, call.Target);
            }
        }
    }
}
