using System.Diagnostics;

namespace Halvane;

/// <summary>
/// Measures where time and allocations go. Code marks zones, one inside the other, on any thread; they are recorded between
/// <see cref="BeginCapture"/> and <see cref="EndCapture"/> and cost one look at a flag otherwise.
/// </summary>
public static class Prof
{
    static readonly List<ProfThreadLog> threads = [];
    static readonly List<ProfCapture.Frame> frames = [];
    static long frameTicks, frameBytes;
    static double overheadTicksPerCall;
    static volatile bool capturing;

    // As the setting was when the capture began.
    static bool measuresBytes;

    [ThreadStatic]
    static ProfThreadLog? own;

    public static bool Capturing => capturing;

    internal static int CaptureNumber { get; private set; }

    /// <summary>Whether the next captures measure allocations too.</summary>
    public static bool SampleAlloc { get; set; } = true;

    public static void Enter(string name)
    {
        if (!capturing) return;
        var log = Own;
        var before = GC.GetAllocatedBytesForCurrentThread();
        var id = ProfRegistry.Id(name);
        log.OverheadBytes += GC.GetAllocatedBytesForCurrentThread() - before;
        Enter(id);
    }

    /// <param name="id">From <see cref="ProfRegistry.Id"/>.</param>
    public static void Enter(int id)
    {
        if (!capturing) return;
        // The clock is read last here and first in Exit: what happens between is the zone's.
        var log = Own;
        var bytes = Allocated(log);
        log.Record(new(Stopwatch.GetTimestamp(), bytes, id));
    }

    public static void Exit()
    {
        if (!capturing || own is null) return;
        var now = Stopwatch.GetTimestamp();
        own.Record(new(now, Allocated(own), ProfEv.End));
    }

    /// <summary>A zone that lasts until it is disposed: <c>using (Prof.Scope("Layout"))</c>.</summary>
    public static Handle Scope(string name)
    {
        Enter(name);
        return default;
    }

    /// <inheritdoc cref="Scope(string)"/>
    public static Handle Scope(int id)
    {
        Enter(id);
        return default;
    }

    /// <summary>Adds to a counter of this thread.</summary>
    public static void Count(int id, long value = 1)
    {
        if (capturing) Own.RecordCount(id, value);
    }

    /// <summary>Notes that a frame has ended. Call it once a frame.</summary>
    public static void SampleFrame()
    {
        if (!capturing) return;
        var (ticks, bytes) = (Stopwatch.GetTimestamp(), Allocated(Own));
        frames.Add(new(Stopwatch.GetElapsedTime(frameTicks, ticks).TotalMilliseconds, bytes - frameBytes));
        (frameTicks, frameBytes) = (ticks, bytes);
        ProfCounters.Sample();
    }

    public static void BeginCapture()
    {
        Stop();
        measuresBytes = SampleAlloc;
        lock (threads) threads.RemoveAll(log => !log.thread.IsAlive);
        overheadTicksPerCall = Calibrate();
        CaptureNumber++;
        Stop().ForEach(log => log.Reset());
        frames.Clear();
        ProfCounters.Reset();
        (frameTicks, frameBytes) = (Stopwatch.GetTimestamp(), Allocated(Own));
        capturing = true;
    }

    public static ProfCapture EndCapture() => new(
        Stop().FindAll(log => log.Capture == CaptureNumber && log.HasRecorded), frames, ProfCounters.Tracks, measuresBytes, overheadTicksPerCall);

    /// <summary>Gives up the memory that the last capture took.</summary>
    public static void ReleaseCaptureBuffers()
    {
        if (capturing) return;
        Stop().ForEach(log => log.Release());
        frames.Clear();
        frames.TrimExcess();
    }

    static ProfThreadLog Own
    {
        get
        {
            if (own is not null) return own;
            own = new();
            lock (threads) threads.Add(own);
            return own;
        }
    }

    static long Allocated(ProfThreadLog log) => measuresBytes ? GC.GetAllocatedBytesForCurrentThread() - log.OverheadBytes : 0;

    /// <summary>Ends the recording and returns the logs that nobody writes any more.</summary>
    static List<ProfThreadLog> Stop()
    {
        capturing = false;
        Interlocked.MemoryBarrier();
        lock (threads) return threads.FindAll(log => log.WaitUntilQuiet());
    }

    /// <summary>What a zone costs beyond what it measures: the least of several tries.</summary>
    static double Calibrate()
    {
        const int zones = 16;
        var log = Own;
        var least = double.MaxValue;
        for (var pass = 0; pass < 5; pass++)
        {
            log.Reset();
            capturing = true;
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < zones; i++)
            {
                Enter("<calibration>");
                Exit();
            }
            var outside = Stopwatch.GetTimestamp() - start;
            capturing = false;
            for (var i = 0; i < log.Count; i += 2) outside -= log[i + 1].Ticks - log[i].Ticks;
            // The first pass warms up.
            if (pass > 0) least = Math.Min(least, (double)outside / zones);
        }
        return Math.Max(least, 0);
    }

    public readonly struct Handle : IDisposable
    {
        public void Dispose() => Exit();
    }
}
