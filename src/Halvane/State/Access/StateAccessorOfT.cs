/*
 * Reads, writes and invalidates one member through delegates given to the constructor, so that it
 * needs no reflection. The untyped calls cast the owner and then use the same delegates as the
 * typed ones. Visit hands getter and setter to the visitor with their types, for callers that hold
 * only the base class.
 */
namespace Halvane;

/// <summary>The accessor of a member whose owner and value types are known. Writing runs the member's whole setter.</summary>
public sealed class StateAccessor<TOwner, TValue> : StateAccessor, IPropertyReader<TOwner, TValue> where TOwner : class
{
    readonly Func<TOwner, TValue> getter;
    readonly Action<TOwner, TValue> setter;
    readonly Action<TOwner>? invalidator;
    readonly PropertyValueAdapter<TValue>? values;

    public StateAccessor(
        StateMember member, string name, Func<TOwner, TValue> getter, Action<TOwner, TValue> setter, Action<TOwner>? invalidator = null,
        PropertyValueAdapter<TValue>? values = null) : base(member, name)
    {
        ArgumentNullException.ThrowIfNull(getter);
        ArgumentNullException.ThrowIfNull(setter);
        this.getter = getter;
        this.setter = setter;
        this.invalidator = invalidator;
        this.values = values;
    }

    public override Type OwnerType => typeof(TOwner);
    public override Type ValueType => typeof(TValue);
    /// <summary>
    /// Without an adapter from the constructor, each call asks PropertyValueAdapters again.
    /// </summary>
    public PropertyValueAdapter<TValue> ValueAdapter => values ?? PropertyValueAdapters.Get<TValue>();
    public override IPropertyValueAdapter Values => ValueAdapter;
    public override bool CanInvalidate => invalidator is not null;

    public TValue Get(TOwner owner) => getter(owner);

    public void Set(TOwner owner, TValue value) => setter(owner, value);

    /// <summary>Runs what follows a change of the member, without one.</summary>
    public void Invalidate(TOwner owner)
    {
        // Ask CanInvalidate before calling this or Watch: a watching action throws here only once
        // it meets a change.
        if (invalidator is null) throw new InvalidOperationException($"{this} declares no standalone invalidation.");
        invalidator(owner);
    }

    public override object? ReadObject(object? owner) => getter((TOwner)owner!);

    public override Action Watch(object owner)
    {
        // Each call of Watch has its own baseline, read now, so earlier changes don't count.
        var (watched, baseline) = ((TOwner)owner, getter((TOwner)owner));
        return () =>
        {
            var current = getter(watched);
            if (ValueEquality<TValue>.Same(baseline, current)) return;
            // Moved before invalidating, so that a listener calling the action again finds no
            // change and doesn't recurse. From 1 to 3 invalidates once; 1 to 3 and back between
            // two calls goes unnoticed.
            baseline = current;
            Invalidate(watched);
        };
    }

    public override void Visit(IPropertyAccessorVisitor visitor) => visitor.Visit(this, getter, setter, ValueAdapter);
}
