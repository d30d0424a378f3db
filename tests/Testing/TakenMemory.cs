namespace Zarnock.Testing;

/// <summary>How much memory something takes on this thread.</summary>
public static class TakenMemory
{
    /// <summary>
    /// The least of several runs: what earlier tests left behind is cleared away in the first, and idle arrays are let go by the real clock. What the
    /// deed itself takes shows in every run.
    /// </summary>
    public static long By(Action deed)
    {
        var least = long.MaxValue;
        for (var run = 0; run < 3 && least > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            deed();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
