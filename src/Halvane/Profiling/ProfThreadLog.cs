namespace Halvane;

/// <summary>
/// What one thread recorded. Only that thread writes, without a lock. Whoever reads or resets it first switches recording off and then waits
/// until the thread has left: <see cref="WaitUntilQuiet"/>.
/// </summary>
sealed class ProfThreadLog
{
    const int BlockSize = 8192;

    internal readonly Thread thread = Thread.CurrentThread;
    internal readonly string name = Thread.CurrentThread.Name ?? $"Thread {Environment.CurrentManagedThreadId}";
    readonly List<ProfEv[]> blocks = [];
    long[] counters = [];

    // The thread is recording at this moment.
    volatile bool busy;

    internal int Count { get; private set; }

    /// <summary>Bytes that the profiler itself allocated on this thread.</summary>
    internal long OverheadBytes { get; set; }

    internal ProfEv this[int index] => blocks[index / BlockSize][index % BlockSize];
    internal ReadOnlySpan<long> Counters => counters;
    internal bool HasRecorded => Count > 0 || Counters.ContainsAnyExcept(0);

    /// <summary>The capture that the log was emptied for. A thread that hung at its beginning is not part of it.</summary>
    internal int Capture { get; private set; } = Prof.CaptureNumber;

    /// <summary>Records an event unless the capture has ended meanwhile.</summary>
    internal void Record(in ProfEv ev)
    {
        busy = true;
        Interlocked.MemoryBarrier();
        try
        {
            if (Prof.Capturing) Append(in ev);
        }
        finally
        {
            busy = false;
        }
    }

    internal void RecordCount(int counter, long value)
    {
        busy = true;
        Interlocked.MemoryBarrier();
        try
        {
            if (Prof.Capturing) Add(counter, value);
        }
        finally
        {
            busy = false;
        }
    }

    void Append(in ProfEv ev)
    {
        if (Count == blocks.Count * BlockSize) AddBlock();
        blocks[Count / BlockSize][Count % BlockSize] = ev;
        Count++;
    }

    void Add(int counter, long value)
    {
        if (counter >= counters.Length)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Array.Resize(ref counters, Math.Max(16, 2 * counter));
            OverheadBytes += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        counters[counter] += value;
    }

    /// <summary>A thread that hangs inside is given up after a while.</summary>
    internal bool WaitUntilQuiet() => SpinWait.SpinUntil(() => !busy, millisecondsTimeout: 100);

    internal void Reset()
    {
        Count = 0;
        Capture = Prof.CaptureNumber;
        Array.Clear(counters);
    }

    internal void Release()
    {
        Reset();
        blocks.Clear();
        counters = [];
    }

    void AddBlock()
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        blocks.Add(new ProfEv[BlockSize]);
        OverheadBytes += GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
