/*
 * Hooks pool trimming into the core loop and clearing into the low memory event; Reset empties the
 * pools and restarts the interval.
 */
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>Trims the array pools once a second, and empties them when memory runs low.</summary>
static class ArrayPoolMaintenance
{
    const uint IntervalMilliseconds = 1000;

    static uint lastTick;
    static TickHandle maintenance;

    internal static void Reset()
    {
        ArrayPool.Clear();
        lastTick = (uint)Environment.TickCount;
    }

    internal static void Connect()
    {
        CoreLoop.Maintaining.Toggle(ref maintenance, Maintain, active: true);
        // Removing first keeps a repeated Connect from adding the handler twice.
        GameHost.Current.LowMemory.Remove(ArrayPool.Clear);
        GameHost.Current.LowMemory.Add(ArrayPool.Clear);
    }

    static void Maintain()
    {
        var now = (uint)Environment.TickCount;
        // Unsigned subtraction stays right when the tick count wraps round.
        if (now - lastTick < IntervalMilliseconds) return;
        lastTick = now;
        ArrayPool.Trim();
    }
}
