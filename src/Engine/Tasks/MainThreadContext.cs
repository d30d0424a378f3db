using System.Collections.Concurrent;

namespace Zarnock.Engine.Tasks;

/// <summary>Brings continuations and posts of any thread to the main thread, in their order.</summary>
sealed class MainThreadContext : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> m_posts = new();
    readonly int m_thread = Environment.CurrentManagedThreadId;

    public bool IsCurrentThread => Environment.CurrentManagedThreadId == m_thread;

    public bool HasPosts => !m_posts.IsEmpty;

    /// <summary>Called by any thread that has posted something.</summary>
    public Action? Posted { get; set; }

    public override void Post(SendOrPostCallback call, object? state)
    {
        m_posts.Enqueue((call, state));
        Posted?.Invoke();
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (IsCurrentThread)
        {
            call(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Exception? error = null;
        Post(_ =>
        {
            try
            {
                call(state);
            }
            catch (Exception e)
            {
                error = e;
            }
            done.Set();
        }, null);
        done.Wait();
        if (error is not null) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(error);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs what was posted up to now; what these posts post themselves waits for the next time.</summary>
    public void Pump()
    {
        for (var left = m_posts.Count; left > 0 && m_posts.TryDequeue(out var post); left--)
        {
            try
            {
                post.Call(post.State);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }
}
