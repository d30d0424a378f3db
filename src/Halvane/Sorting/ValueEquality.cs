using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// The framework's one test of whether a value changed: the type's own equality, except that colours compare as one number and a
/// vector with a NaN is never the same as another, so that a broken value is announced again instead of being taken for unchanged.
/// </summary>
public static class ValueEquality<T>
{
    static readonly IEqualityComparer<T>? typed = ResolveTyped();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool Same(T left, T right) => typed is null ? EqualityComparer<T>.Default.Equals(left, right) : typed.Equals(left, right);

    static IEqualityComparer<T>? ResolveTyped() =>
        Color32Equality.Instance as IEqualityComparer<T> ?? VectorEquality.Instance as IEqualityComparer<T>;
}
