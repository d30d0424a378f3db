/*
 * Gives array counterparts of the list edits, with no shared state: each method works only from
 * its arguments and never writes to a source array. A caller must store the returned array for the
 * edit to count, and can compare references to learn whether Replace or Move changed anything.
 */
namespace Halvane;

/// <summary>
/// Edits arrays that are treated as values: each gives a new array, or the very same one when nothing would change. Arrays held by others
/// stay as they are.
/// </summary>
public static class StateArray
{
    /// <summary>
    /// When one side is empty the other array itself is returned, not a copy.
    /// </summary>
    public static T[] Concat<T>(T[] first, T[] second) =>
        first.Length == 0 ? second : second.Length == 0 ? first : [.. first, .. second];

    public static T[] Add<T>(T[]? source, T item) => Insert(source, source?.Length ?? 0, item);

    public static T[] Insert<T>(T[]? source, int index, T item)
    {
        source ??= [];
        // An index equal to the length is allowed and appends, which Add relies on; a null source
        // counts as empty.
        if ((uint)index > (uint)source.Length) throw new ArgumentOutOfRangeException(nameof(index));
        return [.. source.AsSpan(0, index), item, .. source.AsSpan(index)];
    }

    public static T[] Replace<T>(T[] source, int index, T item)
    {
        Require(source, index);
        if (StateEquality<T>.Same(source[index], item)) return source;
        T[] result = [.. source];
        result[index] = item;
        return result;
    }

    public static T[] RemoveAt<T>(T[] source, int index)
    {
        Require(source, index);
        return source.Length == 1 ? [] : [.. source.AsSpan(0, index), .. source.AsSpan(index + 1)];
    }

    public static T[] Move<T>(T[] source, int fromIndex, int toIndex)
    {
        ArgumentNullException.ThrowIfNull(source);
        if ((uint)fromIndex >= (uint)source.Length) throw new ArgumentOutOfRangeException(nameof(fromIndex));
        if ((uint)toIndex >= (uint)source.Length) throw new ArgumentOutOfRangeException(nameof(toIndex));
        if (fromIndex == toIndex) return source;

        T[] result = [.. source];
        // Only the items between the two places shift by one. Moving 0 to 2 in [A, B, C, D] first
        // gives [B, C, C, D], and writing A at 2 gives [B, C, A, D].
        if (fromIndex < toIndex) Array.Copy(source, fromIndex + 1, result, fromIndex, toIndex - fromIndex);
        else Array.Copy(source, toIndex, result, toIndex + 1, fromIndex - toIndex);
        result[toIndex] = source[fromIndex];
        return result;
    }

    static void Require<T>(T[] source, int index)
    {
        ArgumentNullException.ThrowIfNull(source);
        if ((uint)index >= (uint)source.Length) throw new ArgumentOutOfRangeException(nameof(index));
    }
}
