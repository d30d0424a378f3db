using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// A hash map for whole numbers on hot paths. Keys and values lie in two arrays; a key that finds its place taken goes to the next free
/// one, and a removal closes the gap. It allocates only to grow. The key -1 can't be stored.
/// </summary>
public abstract class FastDictionary<TKey, T> where TKey : unmanaged, IBinaryInteger<TKey>
{
    // A slot holds key + 1, so that 0 can mean empty. At least one slot always is, which ends every search.
    TKey[] keys;
    T[] values;
    int growThreshold;

    private protected FastDictionary(int capacity)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(capacity);
        Allocate((int)BitOperations.RoundUpToPowerOf2((uint)(capacity * 4L / 3 + 1)));
    }

    public int Count { get; private set; }

    public T this[TKey key]
    {
        get => TryGetValue(key, out var value) ? value : throw new KeyNotFoundException();
        set => AddOrUpdate(key, value);
    }

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out T value)
    {
        var slot = Find(key);
        value = slot < 0 ? default : values[slot];
        return slot >= 0;
    }

    /// <summary>The place of a value, for changing it there until the next addition. Without one it must not be used.</summary>
    public ref T TryGetValueRef(TKey key, out bool found)
    {
        var slot = Find(key);
        found = slot >= 0;
        return ref values[found ? slot : 0];
    }

    public bool ContainsKey(TKey key) => Find(key) >= 0;

    public void AddOrUpdate(TKey key, T value)
    {
        // First the slot: adding may replace the array.
        var slot = FindOrAdd(key, out _);
        values[slot] = value;
    }

    /// <summary>Leaves a value that is there already.</summary>
    public bool TryAdd(TKey key, T value)
    {
        var slot = FindOrAdd(key, out var added);
        if (added) values[slot] = value;
        return added;
    }

    public bool Remove(TKey key)
    {
        var hole = Find(key);
        if (hole < 0) return false;
        Count--;

        var mask = keys.Length - 1;
        for (var next = hole + 1 & mask; keys[next] != TKey.Zero; next = next + 1 & mask)
        {
            // An entry may move back into the hole unless its home lies behind the hole.
            var home = Home(keys[next] - TKey.One, mask);
            if ((next - home & mask) < (next - hole & mask)) continue;
            keys[hole] = keys[next];
            values[hole] = values[next];
            hole = next;
        }
        keys[hole] = TKey.Zero;
        values[hole] = default!;
        return true;
    }

    public void Clear()
    {
        Array.Clear(keys);
        Array.Clear(values);
        Count = 0;
    }

    /// <summary>Clears the keys only: the old values stay referenced until they are overwritten.</summary>
    public void ClearFast()
    {
        if (Count == 0) return;
        Array.Clear(keys);
        Count = 0;
    }

    public Enumerator GetEnumerator() => new(this);

    /// <summary>32-bit keys go where their low bits say; 64-bit ones are mixed first.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static int Home(TKey key, int mask) => typeof(TKey) == typeof(int)
        ? int.CreateTruncating(key) & mask
        : (int)(ulong.CreateTruncating(key) * 0x9E3779B97F4A7C15 >> 32) & mask;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    int Find(TKey key)
    {
        var keys = this.keys;
        var mask = keys.Length - 1;
        for (var slot = Home(key, mask); ; slot = slot + 1 & mask)
        {
            if (keys[slot] == TKey.Zero) return -1;
            if (keys[slot] == key + TKey.One) return slot;
        }
    }

    int FindOrAdd(TKey key, out bool added)
    {
        if (key + TKey.One == TKey.Zero)
            throw new ArgumentException("Key -1 is reserved as the empty-slot sentinel and cannot be stored.", nameof(key));
        if (Count >= growThreshold) Grow();

        var keys = this.keys;
        var mask = keys.Length - 1;
        var slot = Home(key, mask);
        while (keys[slot] != TKey.Zero && keys[slot] != key + TKey.One) slot = slot + 1 & mask;
        added = keys[slot] == TKey.Zero;
        if (added)
        {
            keys[slot] = key + TKey.One;
            Count++;
        }
        return slot;
    }

    void Grow()
    {
        var (oldKeys, oldValues) = (keys, values);
        Allocate(2 * oldKeys.Length);
        Count = 0;
        for (var i = 0; i < oldKeys.Length; i++)
            if (oldKeys[i] != TKey.Zero) values[FindOrAdd(oldKeys[i] - TKey.One, out _)] = oldValues[i];
    }

    [MemberNotNull(nameof(keys), nameof(values))]
    void Allocate(int length)
    {
        keys = new TKey[length];
        values = new T[length];
        growThreshold = (int)(length * 3L / 4);
    }

    /// <summary>Walks the entries that were there when it was made, in no useful order.</summary>
    public struct Enumerator
    {
        readonly TKey[] storedKeys;
        readonly T[] values;
        int index = -1;
        int remaining;

        internal Enumerator(FastDictionary<TKey, T> dictionary) =>
            (storedKeys, values, remaining) = (dictionary.keys, dictionary.values, dictionary.Count);

        public readonly KeyValuePair<TKey, T> Current => new(storedKeys[index] - TKey.One, values[index]);

        public bool MoveNext()
        {
            if (remaining <= 0) return false;
            remaining--;
            while (++index < storedKeys.Length)
                if (storedKeys[index] != TKey.Zero) return true;
            return false;
        }
    }
}
