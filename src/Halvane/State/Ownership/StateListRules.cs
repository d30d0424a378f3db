namespace Halvane;

/// <summary>What a state list may hold: whether null, whether the same object twice.</summary>
public static class StateListRules
{
    /// <summary>Longer lists are searched by a set of what was seen.</summary>
    const int FewItems = 32;

    public static void ValidateReferences<T>(IReadOnlyList<T> items, bool allowNullItems, bool allowDuplicateReferences, string fieldName)
    {
        ArgumentNullException.ThrowIfNull(items);
        ValidateReferencesCore<T, IReadOnlyList<T>>(in items, allowNullItems, allowDuplicateReferences, fieldName);
    }

    /// <summary>Checks the list as the edit will leave it.</summary>
    public static void ValidateReferences<T>(
        in StateListMutation<T> items, bool allowNullItems, bool allowDuplicateReferences, string fieldName) =>
        ValidateReferencesCore<T, StateListMutation<T>>(in items, allowNullItems, allowDuplicateReferences, fieldName);

    static void ValidateReferencesCore<T, TList>(
        in TList items, bool allowNullItems, bool allowDuplicateReferences, string fieldName) where TList : IReadOnlyList<T>
    {
        var seen = allowDuplicateReferences ? null : SetFor(items.Count);
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (item is null)
            {
                if (!allowNullItems) throw new ArgumentException($"State list '{fieldName}' cannot contain null items.");
            }
            else if (!allowDuplicateReferences && (seen is null ? HasEarlier<T, TList>(in items, i, item) : !seen.Add(item)))
            {
                throw new ArgumentException($"State list '{fieldName}' cannot contain the same instance more than once.");
            }
        }
    }

    /// <summary>The first place that holds an object which stands earlier in the list too, or -1.</summary>
    internal static int FindRepeated<T>(IReadOnlyList<T> items)
    {
        var seen = SetFor(items.Count);
        for (var i = 0; i < items.Count; i++)
            if (items[i] is { } item && (seen is null ? HasEarlier<T, IReadOnlyList<T>>(in items, i, item) : !seen.Add(item))) return i;
        return -1;
    }

    static HashSet<object>? SetFor(int count) => count > FewItems ? new(count, ReferenceEqualityComparer.Instance) : null;

    /// <summary>Whether the object stands before that place.</summary>
    internal static bool HasEarlier<T, TList>(in TList items, int index, object item) where TList : IReadOnlyList<T>
    {
        for (var i = 0; i < index; i++)
            if (ReferenceEquals(items[i], item)) return true;
        return false;
    }
}
