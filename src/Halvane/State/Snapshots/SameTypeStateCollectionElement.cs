namespace Halvane;

/// <summary>Offers a rule whose records are of the element's own type as one with a record type.</summary>
public readonly struct SameTypeStateCollectionElement<T, TElementSnapshot> : IStateCollectionElementSnapshot<T, T>
    where TElementSnapshot : struct, IStateCollectionElementSnapshot<T>
{
    public void Capture(T value, out T snapshot) => snapshot = default(TElementSnapshot).Capture(value);
    public void CopySnapshot(in T source, out T destination) => destination = source;
    public bool StateEquals(T value, in T snapshot) => default(TElementSnapshot).StateEquals(value, in snapshot);
    public bool SnapshotEquals(in T previous, in T current) => default(TElementSnapshot).StateEquals(current, in previous);
    public bool SnapshotValuesEqual(in T previous, in T current) => default(TElementSnapshot).ValuesEqual(previous, current);

    /// <summary>A new copy, so that the element put back shares nothing with the record.</summary>
    public T Restore(in T snapshot) => default(TElementSnapshot).Capture(snapshot);

    public T SnapshotValue(in T snapshot) => snapshot;
    public bool ValuesEqual(T previous, T current) => default(TElementSnapshot).ValuesEqual(previous, current);
}
