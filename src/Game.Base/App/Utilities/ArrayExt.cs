using Zarnock.Engine;

namespace Zarnock.Game.App;

public static class ArrayExt
{
    /// <summary>A copy in another order: for ever the same one for a seed.</summary>
    public static T[] Shuffle<T>(this IEnumerable<T> items, int seed) => Shuffle(items, new RandomSource(seed));

    public static T[] Shuffle<T>(this IEnumerable<T> items) => Shuffle(items, RandomSource.Shared);

    static T[] Shuffle<T>(IEnumerable<T> items, RandomSource random)
    {
        T[] shuffled = [.. items];
        for (var i = shuffled.Length - 1; i > 0; i--)
        {
            var other = random.Range(0, i + 1);
            (shuffled[i], shuffled[other]) = (shuffled[other], shuffled[i]);
        }
        return shuffled;
    }
}
