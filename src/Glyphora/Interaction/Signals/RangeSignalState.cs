using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>The values of all signals for one range, or one piece of a range.</summary>
sealed class RangeSignalState
{
    public bool hovered, pressed, focused, disabled, selected, current, visited;
    public float longPressProgress, loadingProgress, dragProgress, voiceProgress;

    /// <summary>Each holds a value of its signal's type.</summary>
    Dictionary<RangeSignal, IStrongBox>? custom;

    public T Get<T>(RangeSignal<T> signal) =>
        signal.getter is { } get ? get(this) : custom?.GetValueOrDefault(signal) is StrongBox<T> slot ? slot.Value! : signal.DefaultValue;

    /// <summary>True when that was a change. The first value of a signal that isn't built in always is one.</summary>
    public bool Set<T>(RangeSignal<T> signal, T value)
    {
        ArgumentNullException.ThrowIfNull(signal);
        if (signal.setter is { } set) return set(this, value);
        if ((custom ??= []).GetValueOrDefault(signal) is not StrongBox<T> slot) return custom.TryAdd(signal, new StrongBox<T>(value));
        if (ValueEquality<T>.Same(slot.Value!, value)) return false;
        slot.Value = value;
        return true;
    }

    public static bool SetBool(ref bool field, bool value)
    {
        if (field == value) return false;
        field = value;
        return true;
    }

    public static bool SetFloat(ref float field, float value)
    {
        value = value > 0 ? Math.Min(value, 1) : 0;
        if (value.IsApproximately(field)) return false;
        field = value;
        return true;
    }
}
