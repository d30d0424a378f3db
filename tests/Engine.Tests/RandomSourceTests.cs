/*
 * Pins the exact output of the random source and checks the spread of its numbers. Any change to
 * the generator, or to how a draw becomes an int, a float or a direction, breaks the first test.
 * The other two look at ranges and at the saved and restored state.
 */
using System.Numerics;

namespace Zarnock.Engine.Tests;

public sealed class RandomSourceTests
{
    [Fact]
    public void A_seed_gives_these_numbers_for_ever()
    {
        // The published first numbers of this generator for seed 42 on stream 54, as shares of 1,000,000,000.
        var random = new RandomSource(42);
        uint[] published = [0xa15c02b7, 0x7b47f409, 0xba1d3330, 0x83d2f293, 0xbfa4784b, 0xcbed606e];
        // Multiplying by the width of the range and dropping the low 32 bits scales a draw:
        // 0xa15c02b7 is about 0.6303 of 2^32, so it becomes about 630 million. The product is a
        // ulong, as it would overflow 32 bits.
        Assert.Equal(published.Select(n => (int)(n * 1_000_000_000ul >> 32)), published.Select(_ => random.Range(0, 1_000_000_000)));

        random.Seed(-5);
        Assert.Equal([1, 2, 1, 6, 0, 2, 5, 3], Enumerable.Range(0, 8).Select(_ => random.Range(0, 7)));
        Assert.Equal(-0.5034187f, random.Range(-2.5f, 10));
        Assert.Equal(new Vector3(0.16857223f, -0.7205585f, 0.67259115f), random.OnUnitSphere());
    }

    [Fact]
    public void Numbers_stay_in_their_range_and_reach_all_of_it()
    {
        var random = new RandomSource(1);
        var seen = new int[5];
        // The upper limit is left out, so the draws are -2 to 2, and adding 2 makes them the
        // indices 0 to 4. Each should come up about 1000 times.
        for (var i = 0; i < 5000; i++) seen[random.Range(-2, 3) + 2]++;
        Assert.All(seen, count => Assert.InRange(count, 900, 1100));
        // An empty range gives its lower limit instead of throwing.
        Assert.Equal(7, random.Range(7, 7));
        // This range is wider than int.MaxValue, so a width reckoned in int would overflow.
        Assert.InRange(random.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);

        var sum = Vector3.Zero;
        for (var i = 0; i < 5000; i++)
        {
            var point = random.OnUnitSphere();
            Assert.Equal(1, point.Length(), 1e-5);
            sum += point;
        }
        // 5000 independent directions add up to a length of about 71, the root of 5000. A leaning
        // to one side would grow with the count and soon pass 150.
        Assert.True(sum.Length() < 150);
    }

    [Fact]
    public void A_seeded_scope_leaves_no_trace()
    {
        var random = new RandomSource(3);
        var state = random.State;
        var next = random.Range(0, 1000);
        // Puts the state back to before the draw, so the next draw outside the scope must give the
        // same number again.
        random.State = state;
        int inside;
        using (random.WithSeed(9)) inside = random.Range(0, 1000);
        Assert.Equal(next, random.Range(0, 1000));
        using (random.WithSeed(9)) Assert.Equal(inside, random.Range(0, 1000));
    }
}
