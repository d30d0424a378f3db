namespace Halvane;

public static class StateCollection
{
    /// <summary>Whether two lists hold the same elements in the same order under an element rule. No list and an empty one differ.</summary>
    public static bool ContentEquals<T, TSnapshot, TElementSnapshot>(IReadOnlyList<T>? previous, IReadOnlyList<T>? current)
        where TElementSnapshot : struct, IStateCollectionElementSnapshot<T, TSnapshot>
    {
        if (ReferenceEquals(previous, current)) return true;
        if (previous is null || current is null || previous.Count != current.Count) return false;
        for (var i = 0; i < previous.Count; i++)
            if (!default(TElementSnapshot).ValuesEqual(previous[i], current[i])) return false;
        return true;
    }
}
