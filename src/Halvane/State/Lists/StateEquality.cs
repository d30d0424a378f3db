namespace Halvane;

/// <summary>Whether two elements are the same state: value types and strings by value, every other reference by identity.</summary>
public static class StateEquality<T>
{
    public static readonly bool ByValue = typeof(T).IsValueType || typeof(T) == typeof(string);

    public static bool Same(T left, T right) => ByValue ? ValueEquality<T>.Same(left, right) : ReferenceEquals(left, right);
}
