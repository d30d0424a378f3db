/*
 * Reads a fixed set of statistics and keeps a list of values for each. Prof calls Reset when a
 * capture begins and Sample at each frame's end; ProfCapture then copies the tracks, so the next
 * Reset can clear these lists without harming an earlier capture.
 */
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>What the engine and the runtime tell about themselves, once a frame.</summary>
public static class ProfCounters
{
    static readonly (string Name, Func<long> Read)[] statistics =
    [
        ("GC Allocated In Frame", static () => GC.GetTotalAllocatedBytes() - allocatedBefore),
        ("GC Used Memory", () => GC.GetTotalMemory(forceFullCollection: false)),
        ("GC Reserved Memory", () => GC.GetGCMemoryInfo().TotalCommittedBytes),
        ("System Used Memory", () => Environment.WorkingSet),
        ("Draw Calls Count", () => Gpu.Current.DrawCount),
    ];

    /// <summary>Up to the last sample.</summary>
    static long allocatedBefore;

    /// <summary>
    /// Track i belongs to statistic i. Static initializers run from top to bottom, so this must
    /// stay below statistics.
    /// </summary>
    internal static List<ProfCapture.CounterTrack> Tracks { get; } = [.. statistics.Select(statistic => new ProfCapture.CounterTrack(statistic.Name, []))];

    public static bool TryGetCurrentValue(string name, out long value)
    {
        // Without a match Find returns a default tuple, whose Read is null: the result is false
        // and the value 0.
        var read = Array.Find(statistics, statistic => statistic.Name == name).Read;
        value = read?.Invoke() ?? 0;
        return read is not null;
    }

    internal static void Reset()
    {
        Tracks.ForEach(track => track.Values.Clear());
        allocatedBefore = GC.GetTotalAllocatedBytes();
    }

    internal static void Sample()
    {
        for (var i = 0; i < statistics.Length; i++) Tracks[i].Values.Add(statistics[i].Read());
        // Moved on only after the reads, which need the old value to get the frame's growth.
        allocatedBefore = GC.GetTotalAllocatedBytes();
    }
}
