using System.Runtime.ExceptionServices;

namespace Halvane;

/// <summary>
/// A fixed set of threads that help whoever runs a loop, and sleep between runs. One run at a time has them; a run inside a run, or beside
/// one, goes on its own thread.
/// </summary>
sealed partial class WorkerTeam(int threadCount) : IDisposable
{
    // The team whose item the thread is working on.
    [ThreadStatic]
    static WorkerTeam? current;

    readonly Lock creation = new();
    readonly object finishing = new();
    volatile Worker[]? workers;
    volatile bool ended;

    // 1 while a run has the workers; the fields below are that run's.
    int inExecute;
    Action<int>? action;
    int count;
    int remaining;
    Exception? firstException;

    // The run's number in the upper half, how many of its items nobody has taken yet in the lower. A thread that comes late finds
    // another number. Whoever takes an item keeps the run from ending, so what it reads of the run still holds.
    long claim;
    volatile int epoch;

    // The last run whose items have all ended.
    volatile int finished;

    internal void EnsureInitialized()
    {
        if (workers is not null || ended) return;
        lock (creation)
        {
            if (workers is not null || ended) return;
            var created = new Worker[threadCount];
            for (var i = 0; i < threadCount; i++) created[i] = new Worker(this, i);
            workers = created;
        }
    }

    /// <summary>
    /// Calls the action for each index from 0 to count − 1 and returns when all calls have ended. If some throw, the others still run and
    /// the first exception is thrown here. Where the workers can't help, the calls are made here one by one and the first exception ends
    /// them.
    /// </summary>
    internal void Execute(int count, Action<int> action)
    {
        if (count <= 1 || ended || Interlocked.CompareExchange(ref inExecute, 1, 0) != 0)
        {
            ExecuteInline(count, action);
            return;
        }
        try
        {
            EnsureInitialized();
            if (workers is { } helpers && !ended) ExecuteTogether(count, action, helpers);
            else ExecuteInline(count, action);
        }
        finally
        {
            Volatile.Write(ref inExecute, 0);
        }
    }

    internal static void ExecuteInline(int count, Action<int> action)
    {
        for (var i = 0; i < count; i++) action(i);
    }

    /// <summary>Waits for the running loop and ends the threads. Later loops run on their callers' threads.</summary>
    public void Dispose()
    {
        if (current == this) throw new InvalidOperationException("The workers can't be ended by their own work.");
        if (Interlocked.Exchange(ref ended, true)) return;

        // Kept for good: nobody starts a run any more.
        var wait = new SpinWait();
        while (Interlocked.CompareExchange(ref inExecute, 1, 0) != 0) wait.SpinOnce();
        lock (creation)
        {
            // In this order: a worker wakes only those behind it.
            foreach (var worker in workers ?? []) worker.Join();
            workers = null;
        }
    }

    void ExecuteTogether(int count, Action<int> action, Worker[] helpers)
    {
        (this.action, this.count, remaining) = (action, count, count);
        var run = epoch + 1;
        Volatile.Write(ref claim, (long)run << 32 | (uint)count);
        epoch = run;

        // A worker says that it sleeps, then looks at the number again: one of us sees the other.
        Interlocked.MemoryBarrier();
        helpers[0].Wake();
        WorkOn(run);
        WaitFor(run);
        this.action = null;
        if (Interlocked.Exchange(ref firstException, null) is { } exception) ExceptionDispatchInfo.Throw(exception);
    }

    void WaitFor(int run)
    {
        for (var wait = new SpinWait(); finished != run && !wait.NextSpinWillYield;) wait.SpinOnce();
        if (finished == run) return;
        lock (finishing)
            while (finished != run) Monitor.Wait(finishing);
    }

    void Finish(int run)
    {
        lock (finishing)
        {
            finished = run;
            Monitor.Pulse(finishing);
        }
    }

    bool HasWork(int run)
    {
        var seen = Volatile.Read(ref claim);
        return (int)(seen >> 32) == run && (int)seen != 0;
    }

    void WorkOn(int run)
    {
        var outer = current;
        current = this;
        var done = 0;
        while (true)
        {
            var seen = Volatile.Read(ref claim);
            var unclaimed = (int)seen;
            if ((int)(seen >> 32) != run || unclaimed == 0) break;
            if (Interlocked.CompareExchange(ref claim, seen - 1, seen) != seen) continue;
            try
            {
                action!(count - unclaimed);
            }
            catch (Exception exception)
            {
                Interlocked.CompareExchange(ref firstException, exception, null);
            }
            done++;
        }
        current = outer;
        // Until here the run could not end; from here on it may.
        if (done > 0 && Interlocked.Add(ref remaining, -done) == 0) Finish(run);
    }
}
