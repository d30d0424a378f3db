using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// A growable array whose storage comes from the pool. Keep it in a mutable field, work on it in place and call <see cref="Return"/>
/// at the end: a copy shares the array, and returning both corrupts somebody else's.
/// </summary>
public struct PooledBuffer<T>
{
    /// <summary>The storage, often longer than what is used; null without one.</summary>
    public T[] data;

    /// <summary>How many elements at the start of <see cref="data"/> are in use. What lies behind them is left over from earlier.</summary>
    public int count;

    public readonly int Capacity
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => data is null ? 0 : data.Length;
    }

    /// <summary>A slot of the storage, in use or not.</summary>
    public readonly ref T this[int i]
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => ref data[i];
    }

    /// <summary>The elements in use.</summary>
    public readonly Span<T> Span
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => new(data, 0, count);
    }

    /// <summary>Starts over, empty, with another array.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Rent(int capacity)
    {
        ArrayPool<T>.RequireNonNegative(capacity, nameof(capacity));
        var old = data;
        data = RentArray(capacity);
        count = 0;
        ArrayPool<T>.Return(old);
    }

    /// <summary>Gives the storage back to the pool. The buffer can be filled again.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Return()
    {
        var old = data;
        data = null!;
        count = 0;
        ArrayPool<T>.Return(old);
    }

    /// <summary>
    /// Moves to an array for <paramref name="newCapacity"/> elements, larger or smaller, and takes the first
    /// <paramref name="count"/> slots along. A buffer without storage stays without.
    /// </summary>
    public void Grow(int newCapacity, int count)
    {
        ArrayPool<T>.RequireNonNegative(newCapacity, nameof(newCapacity));
        ArrayPool<T>.RequireNonNegative(count, nameof(count));
        if (data is null) return;
        if (count < this.count || count > newCapacity || count > data.Length) throw new ArgumentOutOfRangeException(nameof(count), count, null);
        MoveTo(RentArray(newCapacity), count);
    }

    /// <summary>As <see cref="Grow(int, int)"/>, and clears every slot that was not taken along.</summary>
    public void GrowCleared(int newCapacity, int count)
    {
        Grow(newCapacity, count);
        if (data is not null) Array.Clear(data, count, data.Length - count);
    }

    /// <summary>Gives a buffer that has no storage a cleared one, and says whether it did.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool EnsureCleared(int capacity)
    {
        ArrayPool<T>.RequireNonNegative(capacity, nameof(capacity));
        if (capacity == 0 || data is not null) return false;
        Rent(capacity);
        Array.Clear(data!);
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void EnsureCapacity(int required)
    {
        ArrayPool<T>.RequireNonNegative(required, nameof(required));
        EnsureCapacityUnchecked(required);
    }

    /// <summary>Raises the count to at least this. Slots that come into use are not cleared.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void EnsureCount(int required)
    {
        EnsureCapacity(required);
        if (count < required) count = required;
    }

    /// <summary>Sets the count, up or down. Slots that come into use are not cleared.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void SetCount(int n)
    {
        ArrayPool<T>.RequireNonNegative(n, nameof(n));
        EnsureCapacityUnchecked(n);
        count = n;
    }

    /// <summary>Sets the count, up or down, and clears all elements.</summary>
    public void SetCountCleared(int n)
    {
        SetCount(n);
        Span.Clear();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add(T item)
    {
        if (count >= Capacity) Grow(checked(count + 1));
        data[count++] = item;
    }

    public void Insert(int index, T item)
    {
        if (index < 0 || index > count) throw new ArgumentOutOfRangeException(nameof(index));
        EnsureCapacityUnchecked(checked(count + 1));
        Array.Copy(data, index, data, index + 1, count - index);
        data[index] = item;
        count++;
    }

    /// <summary>Removes one element and moves the later ones down. An index outside is ignored.</summary>
    public void RemoveAt(int index) => RemoveRange(index, 1);

    /// <summary>Removes a run of elements, cut at the end. The slots that fall free keep their old contents.</summary>
    public void RemoveRange(int index, int removeCount)
    {
        if (index < 0 || removeCount < 1 || index >= count) return;
        var removed = Math.Min(removeCount, count - index);
        count -= removed;
        if (index < count) Array.Copy(data, index + removed, data, index, count - index);
    }

    /// <summary>Makes a run of elements longer or shorter by moving the later ones, and returns it to be filled.</summary>
    public Span<T> Splice(int index, int removeCount, int addCount)
    {
        var later = Span[(index + removeCount)..].Length;
        EnsureCapacity(checked(index + addCount + later));
        if (addCount != removeCount && later > 0) Array.Copy(data, index + removeCount, data, index + addCount, later);
        count = index + addCount + later;
        return Span.Slice(index, addCount);
    }

    /// <summary>Removes one element at once by moving the last one into its place.</summary>
    public void SwapRemoveAt(int index)
    {
        if ((uint)index >= (uint)count) return;
        count--;
        data[index] = data[count];
        data[count] = default!;
    }

    /// <summary>Empties the buffer without touching the slots.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void FakeClear() => count = 0;

    /// <summary>Empties the buffer and clears the slots that were in use.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Clear()
    {
        if (count <= 0) return;
        Span.Clear();
        count = 0;
    }

    /// <summary>Empties the buffer and clears the whole storage.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void ClearAll()
    {
        if (data is not null) Array.Clear(data);
        count = 0;
    }

    /// <summary>Sorts the elements in use, not stable.</summary>
    public readonly void Sort(Comparison<T> comparison)
    {
        ArgumentNullException.ThrowIfNull(comparison);
        ArraySorting.Sort(data, 0, count, comparison);
    }

    /// <summary>Sorts a range of the storage, not stable; without a comparer in the natural order.</summary>
    public readonly void Sort(int index, int length, IComparer<T>? comparer)
    {
        if (length < 2) return;
        if (index < 0 || index > data.Length - length) throw new ArgumentOutOfRangeException(nameof(index));
        ComparerFunction<T>.Sort(data, index, length, comparer ?? Comparer<T>.Default);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void EnsureCapacityUnchecked(int required)
    {
        if (Capacity < required) Grow(required);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    void Grow(int required)
    {
        // A doubling that overflows is negative and loses.
        var doubled = data is null ? 4 : unchecked(2 * data.Length);
        MoveTo(ArrayPool<T>.Rent(Math.Max(required, doubled)), count);
    }

    void MoveTo(T[]? array, int carried)
    {
        if (carried > 0) Array.Copy(data, array!, carried);
        var old = data;
        data = array!;
        ArrayPool<T>.Return(old);
    }

    static T[] RentArray(int capacity) => capacity == 0 ? null! : ArrayPool<T>.Rent(capacity);
}
