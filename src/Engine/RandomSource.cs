using System.Numerics;

namespace Zarnock.Engine;

/// <summary>
/// Random numbers that are the same for the same seed on every machine, for ever: saved games and level numbers rely on them. Whoever needs
/// a repeatable sequence has a source of its own, or opens a seeded scope on the shared one.
/// </summary>
public sealed class RandomSource
{
    const ulong Multiplier = 6364136223846793005, Increment = 109;

    public RandomSource(int seed) => Seed(seed);

    /// <summary>For everything that need not repeat. Seeded from the clock when the game starts.</summary>
    public static RandomSource Shared { get; } = new(0);

    /// <summary>All there is to remember: setting it goes on from where it was read.</summary>
    public ulong State { get; set; }

    public void Seed(int seed)
    {
        State = Increment + (uint)seed;
        Next();
    }

    /// <summary>A whole number from <paramref name="min"/> up to but not including <paramref name="max"/>, unless both are the same.</summary>
    public int Range(int min, int max)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(max, min);
        var count = (uint)((long)max - min);
        if (count == 0) return min;
        // The top half of the product is even over the range but for a few values, which are drawn again.
        var unfair = (uint)-count % count;
        ulong product;
        do product = (ulong)Next() * count;
        while ((uint)product < unfair);
        return (int)(min + (long)(product >> 32));
    }

    public float Range(float min, float max) => min + (max - min) * Value();

    /// <summary>From 0 up to but not including 1.</summary>
    public float Value() => (Next() >> 8) * (1f / (1 << 24));

    /// <summary>Puts items into any order, each as likely as the others.</summary>
    public void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var other = Range(0, i + 1);
            (items[i], items[other]) = (items[other], items[i]);
        }
    }

    /// <summary>A point of the sphere with radius 1, evenly spread.</summary>
    public Vector3 OnUnitSphere()
    {
        // Only operations that are exact everywhere: sines and cosines differ between machines.
        while (true)
        {
            var (x, y) = (Range(-1f, 1f), Range(-1f, 1f));
            var square = x * x + y * y;
            if (square >= 1) continue;
            var reach = 2 * MathF.Sqrt(1 - square);
            return new(x * reach, y * reach, 1 - 2 * square);
        }
    }

    /// <summary>Draws from a seed until the scope is disposed, then goes on as if nothing had been drawn.</summary>
    public SeededScope WithSeed(int seed)
    {
        var scope = new SeededScope(this, State);
        Seed(seed);
        return scope;
    }

    public readonly struct SeededScope(RandomSource source, ulong state) : IDisposable
    {
        public void Dispose() => source.State = state;
    }

    uint Next()
    {
        var old = State;
        State = old * Multiplier + Increment;
        return BitOperations.RotateRight((uint)((old >> 18 ^ old) >> 27), (int)(old >> 59));
    }
}
