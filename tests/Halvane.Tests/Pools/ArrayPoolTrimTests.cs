namespace Halvane.Tests.Pools;

public sealed class ArrayPoolTrimTests
{
    record struct Slot(int Value);
    record struct Bucket(int Value);
    record struct Orphan(int Value);
    record struct Shown(int Value);

    const uint Retention = 10_000;

    // Shortly before the counter of milliseconds starts over.
    const uint Start = uint.MaxValue - 12_000;

    static void TrimAt(uint time) => ArrayPool.Sweep(unchecked(Start + time), Retention, clear: false);

    /// <summary>The arrays of 4 elements: the calling thread's own and the shared ones.</summary>
    static string Pooled<T>() => ArrayPool<T>.GetStats().Split('\n')[1].Trim();

    [Fact]
    public void A_threads_own_array_goes_when_it_was_not_used_for_the_whole_time()
    {
        ArrayPool<Slot>.Return(new Slot[4]);
        TrimAt(0);
        TrimAt(9_999);
        ArrayPool<Slot>.Return(ArrayPool<Slot>.Rent(4));
        TrimAt(10_000);
        TrimAt(19_999);
        Assert.Equal("[4]: ThreadLocal=1 Shared=0", Pooled<Slot>());
        TrimAt(20_000);
        Assert.Equal("[4]: ThreadLocal=0 Shared=0", Pooled<Slot>());
    }

    [Fact]
    public void Shared_arrays_go_that_nobody_needed_for_the_whole_time()
    {
        for (var i = 0; i < 7; i++) ArrayPool<Bucket>.Return(new Bucket[4]);
        TrimAt(0);
        Bucket[][] rented = [.. Enumerable.Range(0, 5).Select(_ => ArrayPool<Bucket>.Rent(4))];
        foreach (var array in rented) ArrayPool<Bucket>.Return(array);
        Assert.Equal("[4]: ThreadLocal=1 Shared=6", Pooled<Bucket>());

        // Four of the six were out at one time: the other two are idle.
        TrimAt(10_000);
        Assert.Equal("[4]: ThreadLocal=1 Shared=4", Pooled<Bucket>());
        TrimAt(19_999);
        Assert.Equal("[4]: ThreadLocal=1 Shared=4", Pooled<Bucket>());
        TrimAt(20_000);
        Assert.Equal("[4]: ThreadLocal=0 Shared=0", Pooled<Bucket>());
    }

    [Fact]
    public void A_thread_that_ended_leaves_nothing_behind()
    {
        var left = LeaveArray();
        for (var i = 0; i < 50 && left.IsAlive; i++)
        {
            TrimAt(0);
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.False(left.IsAlive);

        static WeakReference LeaveArray()
        {
            WeakReference? left = null;
            var thread = new Thread(() =>
            {
                var array = new Orphan[4];
                left = new WeakReference(array);
                ArrayPool<Orphan>.Return(array);
            });
            thread.Start();
            thread.Join();
            return left!;
        }
    }

    [Fact]
    public void Shows_what_it_holds()
    {
        var lines = ArrayPool<Shown>.GetStats().Split('\n');
        Assert.Equal((17, "ArrayPool<Shown>:", "  [4]: ThreadLocal=0 Shared=0"), (lines.Length, lines[0], lines[1]));
        Assert.Equal(["  [65536]: ThreadLocal=0 Shared=0", ""], lines[^2..]);
    }
}
