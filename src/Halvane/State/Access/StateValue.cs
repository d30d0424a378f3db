using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>Whether a member's value is the same as before, and how the one before is kept, for every kind of value.</summary>
public static class StateValue
{
    /// <summary>Value types and strings are compared by value, all other references by identity.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool Same<T>(T current, T candidate)
    {
        if (typeof(T).IsValueType)
            return candidate is IStateSnapshot<T> value ? value.StateEquals(in current) : ValueEquality<T>.Same(current, candidate);
        if (typeof(T) == typeof(string))
            return string.Equals(Unsafe.As<T, string?>(ref current), Unsafe.As<T, string?>(ref candidate));
        return ReferenceEquals(current, candidate);
    }

    /// <summary>The value itself, or a detached copy of one that holds storage of its own.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T Capture<T>(T value) => typeof(T).IsValueType && value is IStateSnapshot<T> own ? own.CaptureStateSnapshot() : value;

    /// <summary>Keeps a number within bounds; NaN passes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T Clamp<T>(T value, T min, T max) where T : System.Numerics.IComparisonOperators<T, T, bool>
    {
        if (value < min) value = min;
        if (value > max) value = max;
        return value;
    }

    /// <summary>The same for a number that may be missing.</summary>
    public static T? Clamp<T>(T? value, T min, T max) where T : struct, System.Numerics.IComparisonOperators<T, T, bool> =>
        value is { } number ? Clamp(number, min, max) : null;
}
