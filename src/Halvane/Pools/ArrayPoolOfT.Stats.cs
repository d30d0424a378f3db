/*
 * Counts what the pool of one element type does and reports it as text. Renting and returning call
 * the Count methods, which hand the counters to PoolStats by reference; Allocate counts misses
 * itself. Those calls exist only where PoolStats.Switch is defined, so otherwise the counters stay
 * 0 and LogStats writes nothing. GetStats needs no counters, as it looks into the pool itself.
 */
using System.Diagnostics;
using System.Text;
using Zarnock.Engine;

namespace Halvane;

public static partial class ArrayPool<T>
{
    const int LargeRequest = 8192;

    static int totalRents, poolHits, poolMisses, sharedHits, totalReturns;
    static int returnRejectedTooLarge, returnRejectedWrongSize, returnRejectedOutOfMemory;
    static int largestRentRequested;

    public static void ResetStats()
    {
        // Arrays that are out at this moment still count when they come back, so Active can go
        // below 0: one such return gives 0 - 1 = -1.
        totalRents = poolHits = poolMisses = sharedHits = totalReturns = 0;
        returnRejectedTooLarge = returnRejectedWrongSize = returnRejectedOutOfMemory = 0;
        largestRentRequested = 0;
    }

    /// <summary>Writes a line to the log, if anything was counted: see <see cref="PoolStats"/>.</summary>
    public static void LogStats()
    {
        if (totalRents == 0 && poolMisses == 0) return;
        var line = $"[Pool<{typeof(T).Name}>] Rents:{totalRents} Hits:{poolHits} SharedHits:{sharedHits} Misses:{poolMisses}"
            + $" | Returns:{totalReturns} Active:{totalRents - totalReturns}";
        if (returnRejectedTooLarge + returnRejectedWrongSize + returnRejectedOutOfMemory > 0)
            line += $" | Rejected: TooLarge:{returnRejectedTooLarge} WrongSize:{returnRejectedWrongSize} OutOfMemory:{returnRejectedOutOfMemory}";
        if (largestRentRequested > LargeRequest) line += $" | LargestRequest:{largestRentRequested}";
        Log.Info(line);
    }

    /// <summary>How many arrays of each size are pooled: for this thread alone, and for all.</summary>
    public static string GetStats()
    {
        var text = new StringBuilder($"ArrayPool<{typeof(T).Name}>:\n");
        for (var index = 0; index < BucketCount; index++)
        {
            // Sees the calling thread's cache only, which keeps at most one array of a size: hence
            // 1 or 0.
            var own = localCache is { } cache && Volatile.Read(ref cache.slots[index])?.array is not null ? 1 : 0;
            var shared = Volatile.Read(ref storage.buckets[index])?.Count ?? 0;
            text.Append($"  [{MinBucketSize << index}]: ThreadLocal={own} Shared={shared}\n");
        }
        return text.ToString();
    }

    [Conditional(PoolStats.Switch)]
    static void CountRent(int minimumLength)
    {
        PoolStats.Increment(ref totalRents);
        PoolStats.TrackLargest(ref largestRentRequested, minimumLength);
    }

    [Conditional(PoolStats.Switch)]
    static void CountTaken(T[] array, ref int counter)
    {
        PoolStats.Increment(ref counter);
        PoolStats.Rented(array);
    }

    [Conditional(PoolStats.Switch)]
    static void CountReturn(T[] array)
    {
        // Counted before the length is judged, so Active also falls for arrays that aren't kept.
        // Length 100000 is too large, 100 is no power of two, and 64 goes on to the check for
        // double returns.
        PoolStats.Increment(ref totalReturns);
        if (array.Length > MaxBucketSize) PoolStats.Increment(ref returnRejectedTooLarge);
        else if (!IsBucketSize(array.Length)) PoolStats.Increment(ref returnRejectedWrongSize);
        else PoolStats.Returned(array);
    }
}
