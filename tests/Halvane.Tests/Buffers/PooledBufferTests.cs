/*
 * Checks PooledBuffer, a growable array that rents its storage from ArrayPool and exposes both
 * that storage and a separate count of the elements in use. Tests build a buffer through Filled or
 * from scratch, edit it, then compare Span, which ends at the count, with data, which also shows
 * the slots behind it. That difference runs through the tests: indexing, growing and range sorting
 * reach past the count, while Clear and the plain Sort stop at it.
 */
namespace Halvane.Tests.Buffers;

public sealed class PooledBufferTests
{
    /// <summary>
    /// Adds one item at a time, so the buffer takes the ordinary growth path: four items just fill
    /// the first array of 4, and a fifth makes it 8.
    /// </summary>
    static PooledBuffer<int> Filled(params ReadOnlySpan<int> items)
    {
        var buffer = new PooledBuffer<int>();
        foreach (var item in items) buffer.Add(item);
        return buffer;
    }

    [Fact]
    public void An_empty_buffer_takes_storage_only_when_it_needs_some()
    {
        var buffer = new PooledBuffer<int>();
        // With data still null, even RemoveAt(0) and SwapRemoveAt(0) have to pass quietly.
        buffer.FakeClear();
        buffer.Clear();
        buffer.ClearAll();
        buffer.RemoveAt(0);
        buffer.SwapRemoveAt(0);
        buffer.Sort((x, y) => x - y);
        buffer.Grow(8, 0);
        buffer.GrowCleared(8, 0);
        buffer.EnsureCapacity(0);
        // Whatever the calls above rented goes back here and data becomes null, so the indexer
        // below meets a null array, not a range check.
        buffer.Return();
        Assert.Null(buffer.data);
        Assert.Equal(0, buffer.Span.Length);
        Assert.Throws<NullReferenceException>(() => buffer[0]);

        buffer.Add(7);
        Assert.Equal((1, 4, 7), (buffer.count, buffer.Capacity, buffer[0]));
    }

    [Fact]
    public void Growing_doubles_and_gives_the_old_array_back()
    {
        var buffer = Filled(1, 2, 3, 4);
        var old = buffer.data;
        buffer.Add(5);
        Assert.Equal(8, buffer.Capacity);
        Assert.Equal([1, 2, 3, 4, 5], buffer.Span);
        // The pool hands out the very array that growing gave back, so a reference to data kept
        // across growth may point at storage that someone else now uses.
        Assert.Same(old, ArrayPool<int>.Rent(4));

        // 40 does not fit into 8, and the new capacity is the power of two above it, 64.
        // EnsureCount(3) then leaves the count of 5 alone, whereas SetCount(2) does lower it.
        buffer.EnsureCapacity(40);
        Assert.Equal(64, buffer.Capacity);
        buffer.EnsureCount(3);
        Assert.Equal(5, buffer.count);
        buffer.SetCount(2);
        Assert.Equal([1, 2], buffer.Span);
    }

    [Fact]
    public void Grow_takes_along_what_it_is_told_and_never_drops_what_is_in_use()
    {
        var buffer = Filled(1, 2, 3, 4, 5);
        // Slot 5 lies behind the count of 5 but inside the capacity of 8, so the write succeeds
        // and the count stays 5.
        buffer[5] = 6;
        // Each pair breaks one bound: 3 would drop elements in use (5), 6 does not fit into a
        // capacity of 4, and 40 exceeds the 8 slots there are to copy from.
        foreach (var (capacity, carried) in ((int, int)[])[(16, 3), (4, 6), (64, 40)])
            Assert.Equal("count", Assert.Throws<ArgumentOutOfRangeException>(() => buffer.Grow(capacity, carried)).ParamName);

        // Carrying 6 saves the value behind the count as well; slots 6 to 31 must be zeroed
        // because a rented array can hold old data.
        buffer.GrowCleared(32, 6);
        Assert.Equal([1, 2, 3, 4, 5, 6], buffer.data[..6]);
        Assert.All(buffer.data[6..], item => Assert.Equal(0, item));
        Assert.Equal(5, buffer.count);

        // Dropping the count to 0 makes a carried count of 0 legal, and a capacity of 0 then
        // leaves no storage.
        buffer.FakeClear();
        buffer.Grow(0, 0);
        Assert.Null(buffer.data);
    }

    [Fact]
    public void EnsureCleared_makes_a_clean_array_once()
    {
        var buffer = new PooledBuffer<int>();
        Assert.False(buffer.EnsureCleared(0));
        Assert.True(buffer.EnsureCleared(10));
        Assert.All(buffer.data!, item => Assert.Equal(0, item));
        // Storage already exists, so the call does nothing, not even grow to 1000: the capacity is
        // still the 16 that the request for 10 produced.
        Assert.False(buffer.EnsureCleared(1000));
        Assert.Equal(16, buffer.Capacity);
    }

    [Fact]
    public void Edits_in_place()
    {
        var buffer = Filled(1, 2, 4);
        buffer.Insert(2, 3);
        // An index equal to the count appends. With six elements in use later on, 6 would still be
        // valid and 7 throws.
        buffer.Insert(4, 5);
        buffer.Insert(0, 0);
        Assert.Equal([0, 1, 2, 3, 4, 5], buffer.Span);
        Assert.Equal("index", Assert.Throws<ArgumentOutOfRangeException>(() => buffer.Insert(7, 0)).ParamName);

        // Removals that miss the elements in use, or cover none, are ignored without an exception.
        buffer.RemoveAt(6);
        buffer.RemoveAt(-1);
        buffer.RemoveRange(6, 1);
        buffer.RemoveRange(0, 0);
        buffer.RemoveAt(1);
        Assert.Equal([0, 2, 3, 4, 5], buffer.Span);
        // The last element, 5, fills slot 0 and its old slot 4 is zeroed, so order is given up to
        // avoid shifting.
        buffer.SwapRemoveAt(0);
        Assert.Equal([5, 2, 3, 4], buffer.Span);
        Assert.Equal(0, buffer[4]);
        // The length is cut to what follows index 1.
        buffer.RemoveRange(1, 100);
        Assert.Equal([5], buffer.Span);
    }

    [Fact]
    public void Three_ways_to_empty_it()
    {
        var buffer = Filled(1, 2, 3, 4);
        buffer.FakeClear();
        Assert.Equal([1, 2, 3, 4], buffer.data);
        // Raising the count again brings the old values 1 and 2 back into use, and Clear then
        // wipes just those two; ClearAll wipes the whole array whatever the count.
        buffer.SetCount(2);
        buffer.Clear();
        Assert.Equal([0, 0, 3, 4], buffer.data);
        buffer.ClearAll();
        Assert.Equal([0, 0, 0, 0], buffer.data);
        Assert.Equal(0, buffer.count);
    }

    [Fact]
    public void Sorts_what_is_in_use_or_any_range_of_the_storage()
    {
        var buffer = Filled(3, 1, 2, 9);
        buffer.SetCount(3);
        buffer.Sort((x, y) => y - x);
        Assert.Equal([3, 2, 1, 9], buffer.data);
        // The arguments are a start and a length: slots 1 to 3 hold 2, 1, 9, and the last of them
        // lies behind the count of 3.
        buffer.Sort(1, 3, null);
        Assert.Equal([3, 1, 2, 9], buffer.data);

        // A single element needs no sorting, so the bad start of -1 passes; with a length of 2 it
        // throws.
        buffer.Sort(-1, 1, null);
        Assert.Throws<ArgumentOutOfRangeException>(() => buffer.Sort(-1, 2, null));
        Assert.Throws<ArgumentOutOfRangeException>(() => buffer.Sort(3, 2, null));
        Assert.Throws<ArgumentNullException>(() => buffer.Sort(null!));
        Assert.Throws<NullReferenceException>(() => new PooledBuffer<int>().Sort(0, 2, null));
    }
}
