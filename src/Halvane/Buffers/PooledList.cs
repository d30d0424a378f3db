using System.Collections;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>A <see cref="PooledBuffer{T}"/> as an object: a list that can be handed around, searched and enumerated.</summary>
public sealed class PooledList<T> : IList<T>
{
    /// <summary>The list's whole content; owners may work on it directly.</summary>
    public PooledBuffer<T> buffer;

    public PooledList() { }

    public PooledList(int capacity) => buffer.Rent(capacity);

    public int Count => buffer.count;
    public int Capacity => buffer.Capacity;
    bool ICollection<T>.IsReadOnly => false;

    /// <summary>A slot of the storage, in use or not. The reference holds until the list grows or is returned.</summary>
    public ref T this[int i]
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => ref buffer[i];
    }

    T IList<T>.this[int index]
    {
        get => buffer[index];
        set => buffer[index] = value;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add(T item) => buffer.Add(item);
    public void Insert(int index, T item) => buffer.Insert(index, item);
    public void RemoveAt(int index) => buffer.RemoveAt(index);
    public void RemoveRange(int index, int removeCount) => buffer.RemoveRange(index, removeCount);

    public void Clear() => buffer.Clear();
    public void FakeClear() => buffer.FakeClear();
    public void ClearAll() => buffer.ClearAll();
    public void Return() => buffer.Return();
    public void EnsureCapacity(int required) => buffer.EnsureCapacity(required);
    public void EnsureCount(int required) => buffer.EnsureCount(required);

    public void Sort(Comparison<T> comparison) => buffer.Sort(comparison);
    public void Sort(int index, int length, IComparer<T>? comparer) => buffer.Sort(index, length, comparer);

    public bool Contains(T item) => IndexOf(item) >= 0;

    public int IndexOf(T item)
    {
        var items = buffer.Span;
        for (var i = 0; i < items.Length; i++)
            if (ValueEquality<T>.Same(items[i], item)) return i;
        return -1;
    }

    /// <summary>Removes the first element equal to this one.</summary>
    public bool Remove(T item)
    {
        var index = IndexOf(item);
        buffer.RemoveAt(index);
        return index >= 0;
    }

    public void CopyTo(T[] array, int arrayIndex)
    {
        if (Count > 0) Array.Copy(buffer.data, 0, array, arrayIndex, Count);
    }

    public PooledListEnumerator<T> GetEnumerator() => new(this);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
