/*
 * Tests ArraySorting.Sort directly and through PooledBuffer.Sort, with a function or a comparer as
 * the order. Besides sorted results, the tests demand that items outside the range stay put, that
 * the number of comparisons stays bounded, that exceptions come through unwrapped and that sorting
 * allocates nothing once warmed up.
 */
namespace Halvane.Tests.Sorting;

public sealed class ArraySortingTests
{
    static readonly Comparison<int> Ascending = (x, y) => x.CompareTo(y);

    // Patterns that drive the sort into each of its ways; "killer" makes median-of-three pick the worst pivot every time.
    [Theory]
    [InlineData("random")]
    [InlineData("equal")]
    [InlineData("ascending")]
    [InlineData("descending")]
    [InlineData("few values")]
    [InlineData("killer")]
    public void Sorts_only_its_range(string pattern)
    {
        var random = new Random(7);
        foreach (var length in (int[])[0, 1, 2, 3, 4, 16, 17, 18, 100, 3000])
        {
            // Two cells of -1 on either side of the range show any write beyond it, since whole
            // arrays are compared below.
            var keys = new int[length + 4];
            Array.Fill(keys, -1);
            // For length 8 the last pattern gives 1, 5, 3, 7, 2, 4, 6, 8.
            for (var i = 0; i < length; i++)
                keys[i + 2] = pattern switch
                {
                    "random" => random.Next(),
                    "equal" => 5,
                    "ascending" => i,
                    "descending" => length - i,
                    "few values" => random.Next(4),
                    _ => i < length / 2 ? (i % 2 == 0 ? i + 1 : length / 2 + i) : 2 * (i - length / 2) + 2,
                };
            var expected = keys.ToArray();
            Array.Sort(expected, 2, length);

            ArraySorting.Sort(keys, 2, length, Ascending);
            Assert.Equal(expected, keys);
        }
    }

    [Fact]
    public void Stays_within_n_log_n_on_the_worst_input()
    {
        // An adversary decides the order only when asked, always so that the pivot turns out the smallest.
        const int n = 2000;
        // The keys are indices into values, where int.MaxValue means that the rank is still open.
        var values = Enumerable.Repeat(int.MaxValue, n).ToArray();
        int solid = 0, candidate = 0, comparisons = 0;
        var keys = Enumerable.Range(0, n).ToArray();
        ArraySorting.Sort(keys, 0, n, (x, y) =>
        {
            comparisons++;
            // Of two open items one must get a rank now, the candidate if it is x and otherwise y.
            // Ranks count upwards, so a fixed item is smaller than all that are still open.
            if (values[x] == int.MaxValue && values[y] == int.MaxValue) values[x == candidate ? x : y] = solid++;
            if (values[x] == int.MaxValue) candidate = x;
            else if (values[y] == int.MaxValue) candidate = y;
            return values[x].CompareTo(values[y]);
        });
        // The limit is 5 × 2000 × 10 = 100,000 comparisons, far below the 4,000,000 of n squared.
        Assert.InRange(comparisons, n, 5 * n * (int)Math.Log2(n));
        // Checked against the ranks as they ended up: ordering the sorted keys once more must
        // change nothing.
        Assert.Equal(keys.Order(Comparer<int>.Create((x, y) => values[x].CompareTo(values[y]))), keys);
    }

    [Fact]
    public void An_inconsistent_comparer_never_leaves_the_range()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var random = new Random(seed);
            var keys = Enumerable.Range(0, 300).ToArray();
            ArraySorting.Sort(keys, 100, 100, (_, _) => seed switch
            {
                0 => -1,
                1 => 1,
                _ => random.Next(-1, 2),
            });
            Assert.Equal(Enumerable.Range(0, 100), keys[..100]);
            // With contradictory answers no order can be expected, only that the middle still
            // holds the same items.
            Assert.Equal(Enumerable.Range(100, 100), keys[100..200].Order());
            Assert.Equal(Enumerable.Range(200, 100), keys[200..]);
        }
    }

    [Fact]
    public void Passes_the_comparers_exception_on_as_it_is()
    {
        var thrown = new FormatException();
        // Array.Sort would wrap the exception in an InvalidOperationException; here the very same
        // object must arrive.
        Assert.Same(thrown, Assert.Throws<FormatException>(
            () => ArraySorting.Sort([3, 2, 1], 0, 3, (_, _) => throw thrown)));
    }

    [Fact]
    public void Allocates_nothing_by_function_or_comparer()
    {
        var buffer = new PooledBuffer<int>();
        buffer.SetCount(1000);
        var descending = Comparer<int>.Create((x, y) => y.CompareTo(x));
        // The first round pays for what is set up only once, so only the second is measured.
        for (var round = 0; round < 2; round++)
        {
            // 7919 shares no factor with 1000, so this yields each number from 0 to 999 once, in
            // mixed order.
            for (var i = 0; i < buffer.count; i++) buffer[i] = i * 7919 % 1000;
            var before = GC.GetAllocatedBytesForCurrentThread();
            buffer.Sort(Ascending);
            buffer.Sort(0, 1000, descending);
            if (round > 0) Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        }
        Assert.Equal(Enumerable.Range(0, 1000).Reverse(), buffer.Span.ToArray());
    }

    [Fact]
    public void A_comparer_may_sort_while_it_is_asked()
    {
        var outer = new PooledBuffer<int>();
        foreach (var item in (int[])[3, 1, 2]) outer.Add(item);
        // The inner sort runs in the midst of the outer one and with another order, so a comparer
        // kept in shared state would be overwritten here.
        outer.Sort(0, 3, Comparer<int>.Create((x, y) =>
        {
            var inner = new PooledBuffer<int>();
            inner.Add(2);
            inner.Add(1);
            inner.Sort(0, 2, null);
            Assert.Equal([1, 2], inner.Span);
            return x.CompareTo(y);
        }));
        Assert.Equal([1, 2, 3], outer.Span);
    }
}
