namespace Halvane;

/// <summary>Trims the array pools once a second, and empties them when memory runs low.</summary>
static class ArrayPoolMaintenance
{
    const uint IntervalMilliseconds = 1000;

    static uint lastTick;
    static int lastCollection;
    static TickHandle maintenance;

    internal static void Reset()
    {
        ArrayPool.Clear();
        lastTick = (uint)Environment.TickCount;
    }

    internal static void Connect() => CoreLoop.Maintaining.Toggle(ref maintenance, Maintain, active: true);

    static void Maintain()
    {
        var now = (uint)Environment.TickCount;
        if (now - lastTick < IntervalMilliseconds) return;
        lastTick = now;
        if (MemoryRunsLow()) ArrayPool.Clear();
        else ArrayPool.Trim();
    }

    /// <summary>Asks about the last collection, and only once about each.</summary>
    static bool MemoryRunsLow()
    {
        var collections = GC.CollectionCount(0);
        if (collections == lastCollection) return false;
        lastCollection = collections;
        var memory = GC.GetGCMemoryInfo();
        return memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes;
    }
}
