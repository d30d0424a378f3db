using System.Numerics;

namespace Halvane;

/// <summary>
/// What a list held at one moment, to compare it with and to put it back to. The storage only grows, so that taking a snapshot again
/// allocates nothing. A copy of the struct shares it: use <see cref="CopyFrom"/>.
/// </summary>
public struct StateCollectionSnapshot<T, TSnapshot, TElementSnapshot>
    where TElementSnapshot : struct, IStateCollectionElementSnapshot<T, TSnapshot>
{
    static readonly TElementSnapshot elementSnapshot = default;

    TSnapshot[]? items;
    int count;

    /// <summary>The snapshot of no list at all, which no list equals, not even an empty one.</summary>
    public readonly bool IsNull => count < 0;

    public readonly int Count => Math.Max(count, 0);

    public void Capture(IReadOnlyList<T>? source)
    {
        Resize(source?.Count ?? -1);
        for (var i = 0; i < count; i++) elementSnapshot.Capture(source![i], out items![i]);
    }

    public void CopyFrom(in StateCollectionSnapshot<T, TSnapshot, TElementSnapshot> source)
    {
        Resize(source.count);
        for (var i = 0; i < count; i++) elementSnapshot.CopySnapshot(in source.items![i], out items![i]);
    }

    public readonly bool ContentEquals(in StateCollectionSnapshot<T, TSnapshot, TElementSnapshot> other)
    {
        if (count != other.count) return false;
        for (var i = 0; i < count; i++)
            if (!elementSnapshot.SnapshotEquals(in items![i], in other.items![i])) return false;
        return true;
    }

    /// <summary>Whether both hold the same elements, whatever state these had.</summary>
    public readonly bool ValueContentEquals(in StateCollectionSnapshot<T, TSnapshot, TElementSnapshot> other)
    {
        if (count != other.count) return false;
        for (var i = 0; i < count; i++)
            if (!elementSnapshot.SnapshotValuesEqual(in items![i], in other.items![i])) return false;
        return true;
    }

    public readonly bool ContentEquals(IReadOnlyList<T>? current)
    {
        if (current is null) return IsNull;
        if (current.Count != count) return false;
        for (var i = 0; i < count; i++)
            if (!elementSnapshot.StateEquals(current[i], in items![i])) return false;
        return true;
    }

    public readonly bool ItemValueEquals(int index, in StateCollectionSnapshot<T, TSnapshot, TElementSnapshot> other, int otherIndex)
    {
        if ((uint)index >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(index));
        if ((uint)otherIndex >= (uint)other.Count) throw new ArgumentOutOfRangeException(nameof(otherIndex));
        return elementSnapshot.SnapshotValuesEqual(in items![index], in other.items![otherIndex]);
    }

    public readonly T GetValue(int index)
    {
        if ((uint)index >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(index));
        return elementSnapshot.SnapshotValue(in items![index]);
    }

    /// <summary>Puts the contents back, with each element's recorded state. A list that still holds them is not touched.</summary>
    public readonly void CopyTo(IList<T> destination)
    {
        ArgumentNullException.ThrowIfNull(destination);
        if (destination is IReadOnlyList<T> current && ContentEquals(current)) return;
        Refill(destination, restoring: true);
    }

    /// <summary>Puts the elements back and leaves their own state alone.</summary>
    public readonly void CopyValuesTo(IList<T> destination)
    {
        ArgumentNullException.ThrowIfNull(destination);
        Refill(destination, restoring: false);
    }

    public readonly T[]? ToArray() => ToArray(restoring: true);

    public readonly T[]? ToValueArray() => ToArray(restoring: false);

    readonly T[]? ToArray(bool restoring)
    {
        if (count <= 0) return IsNull ? null : [];
        var array = new T[count];
        Fill(array, restoring);
        return array;
    }

    readonly void Refill(IList<T> destination, bool restoring)
    {
        if (destination is not IStateCollectionMutationSink<T> sink)
        {
            destination.Clear();
            for (var i = 0; i < count; i++) destination.Add(Element(i, restoring));
            return;
        }
        if (count <= 0)
        {
            sink.ReplaceStateContents(null, count);
            return;
        }
        var buffer = ArrayPool<T>.Rent(count);
        try
        {
            Fill(buffer, restoring);
            sink.ReplaceStateContents(buffer, count);
        }
        finally
        {
            ArrayPool<T>.Return(buffer);
        }
    }

    readonly void Fill(T[] array, bool restoring)
    {
        for (var i = 0; i < count; i++) array[i] = Element(i, restoring);
    }

    readonly T Element(int index, bool restoring) =>
        restoring ? elementSnapshot.Restore(in items![index]) : elementSnapshot.SnapshotValue(in items![index]);

    /// <summary>Every caller fills the slots up to the new count; those after it let go of what they held.</summary>
    void Resize(int newCount)
    {
        count = newCount;
        if (newCount > (items?.Length ?? 0)) items = new TSnapshot[Math.Max(4, (int)BitOperations.RoundUpToPowerOf2((uint)newCount))];
        else if (items is not null) Array.Clear(items, Count, items.Length - Count);
    }
}
