using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// Working arrays of one element type, kept for reuse. A rented array has the next power of two as its length, at least 4; above
/// 65536 it is a plain allocation. Each thread keeps one array of each size for itself, which costs no lock; the others are shared.
/// Return an array once and don't touch it afterwards: the pool doesn't check.
/// </summary>
public static partial class ArrayPool<T>
{
    const int MinBucketSize = 4;
    const int MaxBucketSize = 65536;
    const int BucketCount = 15;

    static readonly PoolStorage storage = PoolStorage.Create();

    [ThreadStatic]
    static LocalCache? localCache;

    /// <summary>
    /// An array of at least this length. It may still hold what its last user wrote, unless its elements hold references:
    /// those are cleared.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T[] Rent(int minimumLength)
    {
        CountRent(minimumLength);
        // One comparison sends 0, negative and oversized lengths aside.
        return (uint)(minimumLength - 1) < MaxBucketSize ? Take(GetBucketIndex(minimumLength)) : RentUnusual(minimumLength);
    }

    /// <summary>Gives an array back. Null and lengths that the pool doesn't keep are ignored.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Return(T[]? array)
    {
        if (array is null) return;
        CountReturn(array);
        if (!IsBucketSize(array.Length)) return;

        var index = GetBucketIndex(array.Length);
        if (localCache is { } cache && Volatile.Read(ref cache.slots[index]) is { array: null } slot) Put(slot, array);
        else CacheArray(array, index);
    }

    /// <summary>Lets go of every pooled array of this element type, on all threads.</summary>
    public static void Clear() => storage.Trim((uint)Environment.TickCount, 0, clear: true);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static void RequireNonNegative(int value, string parameterName)
    {
        if (value < 0) ThrowNegative(value, parameterName);
    }

    static void ThrowNegative(int value, string parameterName) => throw new ArgumentOutOfRangeException(parameterName, value, null);

    static bool IsBucketSize(int length) => length is >= MinBucketSize and <= MaxBucketSize && BitOperations.IsPow2(length);

    /// <summary>The smallest i with 4 &lt;&lt; i ≥ size, for sizes from 1 to 65536.</summary>
    static int GetBucketIndex(int size) => BitOperations.Log2((uint)(size - 1) | (MinBucketSize - 1)) - 1;

    static T[] RentUnusual(int minimumLength)
    {
        RequireNonNegative(minimumLength, nameof(minimumLength));
        return minimumLength == 0 ? Take(0) : Allocate(minimumLength);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static T[] Take(int index)
    {
        if (localCache is { } cache && Volatile.Read(ref cache.slots[index]) is { } slot && Volatile.Read(ref slot.array) is { } array)
        {
            slot.array = null;
            slot.activity++;
            CountTaken(array, ref poolHits);
            return array;
        }
        return TakeShared(index) ?? Allocate(MinBucketSize << index);
    }

    static T[]? TakeShared(int index)
    {
        var array = Volatile.Read(ref storage.buckets[index])?.Pop();
        if (array is not null) CountTaken(array, ref sharedHits);
        return array;
    }

    static T[] Allocate(int length)
    {
        PoolStats.Increment(ref poolMisses);
        return new T[length];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Put(LocalSlot slot, T[] array)
    {
        // A pooled array keeps nothing alive.
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>()) Array.Clear(array);
        slot.activity++;
        Volatile.Write(ref slot.array, array);
    }

    static void CacheArray(T[] array, int index)
    {
        try
        {
            var cache = localCache ??= storage.Register(new LocalCache());
            var slot = Volatile.Read(ref cache.slots[index]) ?? storage.CreateSlot(cache, index);
            if (slot.array is null) Put(slot, array);
            else storage.GetBucket(index).Push(array);
        }
        catch (OutOfMemoryException)
        {
            // Then the array is not kept.
            PoolStats.Increment(ref returnRejectedOutOfMemory);
        }
    }
}
