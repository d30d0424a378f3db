using System.Diagnostics;

namespace Halvane.Tests.Pools;

public sealed class ArrayPoolStressTests
{
    [Fact]
    public async Task Never_lends_an_array_twice_while_it_is_trimmed_and_cleared()
    {
        var retention = ArrayPool.IdleRetentionSeconds;
        ArrayPool.Configure(0);
        try
        {
            var clock = Stopwatch.StartNew();
            using var stop = new CancellationTokenSource();
            var workers = Enumerable.Range(1, 6).Select(seed => Task.Factory.StartNew(
                () => Borrow(seed, stop.Token), TaskCreationOptions.LongRunning)).ToArray();
            var round = 0;
            while (clock.ElapsedMilliseconds < 1500 && !Array.Exists(workers, worker => worker.IsCompleted))
            {
                ArrayPool<long>.Clear();
                if (++round % 4 == 0) ArrayPool.Trim();
                if (round % 64 != 0) continue;

                // A thread that ends leaves its arrays behind.
                var guest = new Thread(() => ArrayPool<long>.Return(new long[4]));
                guest.Start();
                guest.Join();
            }
            stop.Cancel();
            await Task.WhenAll(workers);
        }
        finally
        {
            ArrayPool.Configure(retention);
        }
    }

    static void Borrow(int seed, CancellationToken stop)
    {
        var random = new Random(seed);
        var held = new (long[] Numbers, object?[] Objects, long Stamp)[8];
        long rents = 0;
        while (!stop.IsCancellationRequested)
        {
            ref var place = ref held[random.Next(held.Length)];
            if (place.Numbers is { } numbers)
            {
                if (numbers[0] != place.Stamp || numbers[^1] != place.Stamp || !Equals(place.Objects[0], place.Stamp))
                    throw new InvalidOperationException("Two renters hold the same array.");
                ArrayPool<long>.Return(numbers);
                ArrayPool<object?>.Return(place.Objects);
                place = default;
                continue;
            }
            place = (ArrayPool<long>.Rent(4 << random.Next(3)), ArrayPool<object?>.Rent(4), ++rents << 8 | (long)seed);
            if (Array.Exists(place.Objects, item => item is not null)) throw new InvalidOperationException("An array was pooled uncleared.");
            place.Numbers[0] = place.Numbers[^1] = place.Stamp;
            place.Objects[0] = place.Stamp;
        }
    }
}
