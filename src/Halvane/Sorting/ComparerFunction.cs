namespace Halvane;

/// <summary>
/// Lends a comparer object the form of a function, which the sort calls faster, without making a new one each time.
/// </summary>
sealed class ComparerFunction<T>
{
    [ThreadStatic]
    static ComparerFunction<T>? spare;

    readonly Comparison<T> compare;
    IComparer<T>? comparer;

    ComparerFunction() => compare = (x, y) => comparer!.Compare(x, y);

    internal static void Sort(T[] keys, int index, int length, IComparer<T> comparer)
    {
        // The comparer may sort something itself.
        var function = spare ?? new();
        spare = null;
        function.comparer = comparer;
        try
        {
            ArraySorting.Sort(keys, index, length, function.compare);
        }
        finally
        {
            function.comparer = null;
            spare = function;
        }
    }
}
