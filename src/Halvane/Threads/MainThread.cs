namespace Halvane;

/// <summary>Tells the main thread apart and brings work to it.</summary>
public static class MainThread
{
    static readonly Lock pendingGate = new();
    static readonly Queue<Action> pending = new();
    static readonly SendOrPostCallback invoke = static action => ((Action)action!)();
    static int threadId = -1;
    static volatile SynchronizationContext? context;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == threadId;

    /// <summary>Runs something later on the main thread, in the order of the posts and never at once.</summary>
    public static void Post(Action action)
    {
        ArgumentNullException.ThrowIfNull(action);
        if (context is null)
        {
            lock (pendingGate)
            {
                if (context is null)
                {
                    pending.Enqueue(action);
                    return;
                }
            }
        }
        context.Post(invoke, action);
    }

    /// <summary>Makes the calling thread the main one and posts to it what waited for that.</summary>
    internal static void Capture()
    {
        var current = SynchronizationContext.Current
            ?? throw new InvalidOperationException("The main thread has no synchronization context yet.");
        threadId = Environment.CurrentManagedThreadId;
        lock (pendingGate)
        {
            // Published last, so that no post overtakes the waiting ones.
            while (pending.TryDequeue(out var action)) current.Post(invoke, action);
            context = current;
        }
    }
}
