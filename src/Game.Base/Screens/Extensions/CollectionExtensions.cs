using Zarnock.Engine;

namespace Zarnock.Game.Screens;

public static class CollectionExtensions
{
    /// <summary>An element by chance. To ask an empty list is a mistake, and gives the default value.</summary>
    public static T Random<T>(this IReadOnlyList<T> list, RandomSource? random = null)
    {
        if (list.Count > 0) return list[(random ?? RandomSource.Shared).Range(0, list.Count)];
        Log.Error("Collection can't be empty!");
        return default!;
    }
}
