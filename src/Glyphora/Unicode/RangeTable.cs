/*
 * Looks up the record whose inclusive range from First to Last holds a code point; the search
 * relies on the order of the records and doesn't check it.
 */
namespace Halvane;

/// <summary>Records sorted by code point that don't overlap, found by binary search.</summary>
public readonly struct RangeTable<T>(T[] records) where T : struct, ICodePointRange
{
    /// <summary>
    /// A default table has no array and counts as empty, so TryFind then finds nothing.
    /// </summary>
    public int Count => records?.Length ?? 0;

    public bool TryFind(int codePoint, out T record)
    {
        var low = 0;
        var high = Count - 1;
        while (low <= high)
        {
            var middle = (low + high) >> 1;
            ref readonly var candidate = ref records[middle];
            if (codePoint < candidate.First) high = middle - 1;
            else if (codePoint > candidate.Last) low = middle + 1;
            else
            {
                record = candidate;
                return true;
            }
        }
        record = default;
        return false;
    }
}
