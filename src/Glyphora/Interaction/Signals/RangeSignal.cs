namespace Halvane;

/// <summary>Names something that is known of a range, such as whether a pointer is over it. Signals of one name and type are the same.</summary>
public abstract class RangeSignal : IEquatable<RangeSignal>
{
    private protected RangeSignal(string id) =>
        Id = string.IsNullOrWhiteSpace(id) ? throw new ArgumentException("Signal identifier is empty.", nameof(id)) : id;

    public string Id { get; }
    public abstract Type ValueType { get; }

    public bool Equals(RangeSignal? other) => other is not null && other.ValueType == ValueType && other.Id == Id;
    public sealed override bool Equals(object? other) => Equals(other as RangeSignal);
    public sealed override int GetHashCode() => HashCode.Combine(ValueType, Id);
}

public sealed class RangeSignal<T> : RangeSignal
{
    // Built-in signals have fields of their own.
    internal readonly Func<RangeSignalState, T>? getter;
    internal readonly Func<RangeSignalState, T, bool>? setter;

    public RangeSignal(string id, T defaultValue = default!) : base(id)
    {
        if (id.StartsWith("glyphora.", StringComparison.Ordinal))
            throw new ArgumentException("The 'glyphora.' signal namespace is reserved for RangeSignals.", nameof(id));
        DefaultValue = defaultValue;
    }

    internal RangeSignal(string id, Func<RangeSignalState, T> getter, Func<RangeSignalState, T, bool> setter) : base(id) =>
        (this.getter, this.setter, DefaultValue) = (getter, setter, default!);

    public T DefaultValue { get; }
    public override Type ValueType => typeof(T);
}
