namespace Zarnock.Engine.Tasks;

/// <summary>
/// The one door to the other threads. Because all work passes here, quitting can wait for it, and a headless host finishes it before each
/// frame so that real work never loses against a clock that runs ahead.
/// </summary>
public static class Background
{
    const int FinishLimit = 30_000;

    static readonly ManualResetEventSlim s_hasEnded = new();
    static int s_started;
    static int s_settled;
    static int s_ended;

    public static bool IsBusy => Volatile.Read(ref s_ended) != Volatile.Read(ref s_started);

    public static Task Run(Action work, CancellationToken token = default) => Run(() =>
    {
        work();
        return true;
    }, token);

    public static Task<T> Run<T>(Func<T> work, CancellationToken token = default) => Run(() => Task.FromResult(work()), token);

    public static Task Run(Func<Task> work, CancellationToken token = default) => Run(async () =>
    {
        await work().ConfigureAwait(false);
        return true;
    }, token);

    public static Task<T> Run<T>(Func<Task<T>> work, CancellationToken token = default)
    {
        var done = new TaskCompletionSource<T>();
        Begin();
        ThreadPool.UnsafeQueueUserWorkItem(_ => Work(work, done, token), null);
        return done.Task;
    }

    static async void Work<T>(Func<Task<T>> work, TaskCompletionSource<T> done, CancellationToken token)
    {
        try
        {
            token.ThrowIfCancellationRequested();
            done.SetResult(await work().ConfigureAwait(false));
        }
        catch (OperationCanceledException e)
        {
            done.TrySetCanceled(e.CancellationToken);
        }
        catch (Exception e)
        {
            done.TrySetException(e);
        }
        finally
        {
            // Only now: whoever waits has been posted to the main thread before the host takes the work for finished.
            End();
        }
    }

    internal static void Begin() => Interlocked.Increment(ref s_started);

    internal static void End()
    {
        Interlocked.Increment(ref s_ended);
        s_hasEnded.Set();
    }

    /// <summary>Waits until nothing runs any more, and lets what was waiting for it go on.</summary>
    internal static void Finish(MainThreadContext context)
    {
        // Whether work has just ended or still runs is chance; whether there was any is not.
        if (s_settled == s_started) return;
        var start = Environment.TickCount64;
        int started;
        bool isSettled;
        do
        {
            // Settled means: all work had ended before the posts ran, and they began none.
            s_hasEnded.Reset();
            started = Volatile.Read(ref s_started);
            isSettled = !IsBusy;
            context.Pump();
            isSettled &= started == Volatile.Read(ref s_started);
            // Not for longer: work may also be waiting for a post of its own.
            if (!isSettled && IsBusy && !context.HasPosts) s_hasEnded.Wait(millisecondsTimeout: 1);
            if (Environment.TickCount64 - start > FinishLimit)
                throw new TimeoutException("Background work does not end. Does it wait for a frame, which waits for it?");
        }
        while (!isSettled);
        s_settled = started;
    }
}
