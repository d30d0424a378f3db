namespace Halvane;

/// <summary>How an element of a state collection is kept, when the record of an element is one of its own type.</summary>
public interface IStateCollectionElementSnapshot<T>
{
    /// <summary>The value itself, or a copy that shares no changeable storage with it.</summary>
    T Capture(T value);

    bool StateEquals(T value, in T snapshot);

    bool ValuesEqual(T previous, T current);
}

/// <summary>How an element of a state collection is recorded, compared and put back. Implemented by structs without fields.</summary>
public interface IStateCollectionElementSnapshot<T, TSnapshot>
{
    void Capture(T value, out TSnapshot snapshot);
    void CopySnapshot(in TSnapshot source, out TSnapshot destination);

    /// <summary>Whether the live element still is as it was recorded, its own state included.</summary>
    bool StateEquals(T value, in TSnapshot snapshot);

    bool SnapshotEquals(in TSnapshot previous, in TSnapshot current);

    /// <summary>Whether two records are of the same element, whatever state they recorded.</summary>
    bool SnapshotValuesEqual(in TSnapshot previous, in TSnapshot current);

    /// <summary>The element with its recorded state put back.</summary>
    T Restore(in TSnapshot snapshot);

    /// <summary>The recorded element as it is now.</summary>
    T SnapshotValue(in TSnapshot snapshot);

    bool ValuesEqual(T previous, T current);
}
