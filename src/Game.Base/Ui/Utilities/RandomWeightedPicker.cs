using Zarnock.Engine;

namespace Zarnock.Game.Ui.Utilities;

public interface IWeighted
{
    int GetWeight();
}

public static class RandomWeightedPicker
{
    /// <summary>An element by chance, the more likely the heavier it is. When none weighs anything, the last.</summary>
    public static T RandomElementByWeight<T>(this IEnumerable<T> elements, RandomSource? random = null) where T : IWeighted
    {
        var byWeight = elements.OrderBy(e => e.GetWeight()).ToArray();
        var total = byWeight.Sum(e => e.GetWeight());
        var place = total > 0 ? (random ?? RandomSource.Shared).Range(0, total) : 0;
        foreach (var element in byWeight)
        {
            if (place < element.GetWeight()) return element;
            place -= element.GetWeight();
        }
        return byWeight[^1];
    }
}
