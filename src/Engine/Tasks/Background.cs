namespace Zarnock.Engine.Tasks;

/// <summary>
/// The one door to the other threads. Because all work passes here, quitting can wait for it, and a headless host finishes it before each
/// frame so that real work never loses against a clock that runs ahead.
/// </summary>
public static class Background
{
    static int s_pending;

    public static bool IsBusy => Volatile.Read(ref s_pending) > 0;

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
        Interlocked.Increment(ref s_pending);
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
            Interlocked.Decrement(ref s_pending);
        }
    }

    internal static void Finish(MainThreadContext context)
    {
        while (IsBusy)
        {
            context.Pump();
            Thread.Yield();
        }
        context.Pump();
    }
}
