namespace Halvane;

/// <summary>A comparison function as a comparer, without an object around it.</summary>
readonly struct ComparisonComparer<T>(Comparison<T> comparison) : IComparer<T>
{
    readonly Comparison<T> comparison = comparison;

    public int Compare(T? x, T? y) => comparison(x!, y!);
}
