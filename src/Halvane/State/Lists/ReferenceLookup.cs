namespace Halvane;

/// <summary>Looks for the objects of one list in another. Mostly they stand at the same place; where they don't, a long list is read only once.</summary>
struct ReferenceLookup<T>(IReadOnlyList<T>? list)
{
    const int FewItems = 32;

    HashSet<object>? known;

    /// <param name="place">Where the object is likely to be.</param>
    /// <param name="item">The object.</param>
    public bool Holds(int place, object item)
    {
        if (list is null || place < list.Count && ReferenceEquals(list[place], item)) return list is not null;
        if (known is null && list.Count > FewItems)
        {
            known = new(list.Count, ReferenceEqualityComparer.Instance);
            for (var i = 0; i < list.Count; i++)
                if (list[i] is { } other) known.Add(other);
        }
        if (known is not null) return known.Contains(item);
        for (var i = 0; i < list.Count; i++)
            if (ReferenceEquals(list[i], item)) return true;
        return false;
    }
}
