/*
 * Wraps an array reference in a struct that reads straight from the array, so later writes to the
 * array show through. A default view has no array and reads as empty, yet differs from a view of a
 * zero-length array.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>Shows an array without copying it. Two views are equal when they show the same array, whatever it holds.</summary>
public readonly struct ReadOnlyArray<T>(T[]? items) : IReadOnlyList<T>, IEquatable<ReadOnlyArray<T>>
{
    readonly T[]? items = items;

    public int Count => Length;
    public int Length => items?.Length ?? 0;
    public bool HasStorage => items is not null;
    /// <summary>
    /// Without an array, any index throws IndexOutOfRangeException, as on an empty one.
    /// </summary>
    public T this[int index] => (items ?? [])[index];

    /// <summary>A copy for the caller to keep.</summary>
    public T[] ToArray() => [.. items ?? []];

    public bool HasSameStorage(ReadOnlyArray<T> other) => items == other.items;
    /// <summary>
    /// Follows the reference, as equality does, so writing elements never changes the hash.
    /// </summary>
    public int GetStorageHashCode() => RuntimeHelpers.GetHashCode(items);

    public bool Equals(ReadOnlyArray<T> other) => HasSameStorage(other);
    public override bool Equals(object? obj) => obj is ReadOnlyArray<T> other && HasSameStorage(other);
    public override int GetHashCode() => GetStorageHashCode();
    public static bool operator ==(ReadOnlyArray<T> left, ReadOnlyArray<T> right) => left.HasSameStorage(right);
    public static bool operator !=(ReadOnlyArray<T> left, ReadOnlyArray<T> right) => !left.HasSameStorage(right);

    /// <summary>
    /// A foreach over the struct picks this one and allocates nothing; the interface versions box
    /// the enumerator.
    /// </summary>
    public Enumerator GetEnumerator() => new(items);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator(T[]? items) : IEnumerator<T>
    {
        int index = -1;

        /// <summary>
        /// Valid only after MoveNext returned true, which it never does without an array.
        /// </summary>
        public readonly T Current => items![index];
        readonly object? IEnumerator.Current => Current;
        public bool MoveNext() => ++index < (items?.Length ?? 0);
        public void Reset() => index = -1;
        public readonly void Dispose() { }
    }
}
