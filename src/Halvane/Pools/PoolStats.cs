/*
 * Adds up the pools' counters and remembers which arrays are pooled now. A pool calls Returned
 * before it stores an array and Rented when it hands one out again, so a second return in between
 * finds the array in the table and throws. LogAll and ResetAll run the registered actions in the
 * order they were added.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// Counts what the array pools do and finds arrays that are given back twice. Without HALVANE_POOL_DEBUG none of its calls is compiled into
/// their callers.
/// </summary>
public static class PoolStats
{
    internal const string Switch = "HALVANE_POOL_DEBUG";

    static readonly List<Action> registeredLogActions = [];
    static readonly List<Action> registeredResetActions = [];
    /// <summary>
    /// Holds its keys weakly and compares them by reference, so an array that the pool drops can
    /// still be collected. The values mean nothing.
    /// </summary>
    static readonly ConditionalWeakTable<Array, object> pooled = [];

    [Conditional(Switch)]
    public static void LogAll()
    {
        foreach (var log in registeredLogActions) log();
    }

    [Conditional(Switch)]
    public static void ResetAll()
    {
        foreach (var reset in registeredResetActions) reset();
    }

    [Conditional(Switch)]
    internal static void Register(Action logStats)
    {
        lock (registeredLogActions) registeredLogActions.Add(logStats);
    }

    [Conditional(Switch)]
    internal static void RegisterReset(Action resetStats)
    {
        lock (registeredResetActions) registeredResetActions.Add(resetStats);
    }

    [Conditional(Switch)]
    internal static void Increment(ref int counter) => Interlocked.Increment(ref counter);

    [Conditional(Switch)]
    internal static void TrackLargest(ref int current, int value)
    {
        // Tries again when another thread wrote in between: with 100 stored and 300 offered, a
        // sudden 200 leads to a second try, a sudden 400 ends the loop.
        for (var seen = current; seen < value; seen = current)
            if (Interlocked.CompareExchange(ref current, value, seen) == seen) return;
    }

    [Conditional(Switch)]
    internal static void Rented(Array array) => pooled.Remove(array);

    [Conditional(Switch)]
    internal static void Returned(Array array)
    {
        if (!pooled.TryAdd(array, pooled)) throw new InvalidOperationException("An array was given back to the pool twice: a copy of its buffer, perhaps.");
    }
}
