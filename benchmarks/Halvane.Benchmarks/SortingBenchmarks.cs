/*
 * Sorts the same random integers with .NET's span sort and with PooledBuffer's Sort, ascending by
 * a delegate and descending by a comparer. The copy is part of each measurement because sorting
 * works in place: without it, later calls would get keys already in order.
 */
namespace Halvane.Benchmarks;

/// <summary>Sorting with the same comparison as the library's sort. Both copy the unsorted keys first.</summary>
public class SortingBenchmarks
{
    static readonly Comparison<int> s_ascending = static (x, y) => x.CompareTo(y);

    [Params(100, 100_000)]
    public int Length;

    int[] m_unsorted = [], m_keys = [];
    PooledBuffer<int> m_buffer;

    [GlobalSetup]
    public void Fill()
    {
        var random = new Random(1);
        m_unsorted = [.. Enumerable.Range(0, Length).Select(_ => random.Next())];
        m_keys = new int[Length];
        // Must come before the benchmarks, which copy straight into the buffer's data and leave
        // its count alone.
        m_buffer.SetCount(Length);
    }

    [Benchmark(Baseline = true)]
    public void Library()
    {
        m_unsorted.CopyTo(m_keys, 0);
        m_keys.AsSpan().Sort(s_ascending);
    }

    [Benchmark]
    public void Ours()
    {
        m_unsorted.CopyTo(m_buffer.data, 0);
        m_buffer.Sort(s_ascending);
    }

    [Benchmark]
    public void LibraryWithComparer()
    {
        m_unsorted.CopyTo(m_keys, 0);
        m_keys.AsSpan().Sort(Descending.Instance);
    }

    [Benchmark]
    public void OursWithComparer()
    {
        m_unsorted.CopyTo(m_buffer.data, 0);
        m_buffer.Sort(0, Length, Descending.Instance);
    }

    sealed class Descending : IComparer<int>
    {
        internal static readonly Descending Instance = new();

        /// <summary>
        /// The swapped arguments turn the order round: Compare(3, 5) is 5.CompareTo(3), which is
        /// positive, so 5 comes first.
        /// </summary>
        public int Compare(int x, int y) => y.CompareTo(x);
    }
}
