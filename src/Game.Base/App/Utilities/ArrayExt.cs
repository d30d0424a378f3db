using Zarnock.Engine;

namespace Zarnock.Game.App;

public static class ArrayExt
{
    /// <summary>A copy in another order: for ever the same one for a seed.</summary>
    public static T[] Shuffle<T>(this IEnumerable<T> items, int seed)
    {
        var random = new RandomSource(seed);
        var drawn = items.Select(item => (Item: item, Key: random.Range(0, int.MaxValue))).ToArray();
        return [.. drawn.OrderBy(static pair => pair.Key).Select(static pair => pair.Item)];
    }
}
