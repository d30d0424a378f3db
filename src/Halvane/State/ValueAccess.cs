namespace Halvane;

/// <summary>A member that holds one value. Changes are announced, and taken back when announcing them fails.</summary>
public sealed class ValueAccess<TOwner, TValue> : MemberAccess where TOwner : class
{
    readonly FieldReference<TOwner, TValue> reference;

    public ValueAccess(StateMember member, string name, FieldReference<TOwner, TValue> reference, Action<TOwner, TValue> setter)
        : base(member, name)
    {
        this.reference = reference;
        Setter = setter;
    }

    /// <summary>The generated setter.</summary>
    public Action<TOwner, TValue> Setter { get; }

    /// <summary>Tells the owner of a change; gets the value before it.</summary>
    public Action<TOwner, TValue>? Notify { get; init; }

    /// <summary>In place of <see cref="Notify"/> where the owner does not ask for the value before: can be run without a change too.</summary>
    public Action<TOwner>? Invalidate { get; init; }

    public Action<TOwner, TValue>? Validate { get; init; }

    public StateAccessor<TOwner, TValue> Accessor =>
        accessor ??= new(Member, Name, owner => reference(owner), Setter, Invalidate);
    StateAccessor<TOwner, TValue>? accessor;

    /// <summary>The whole way from a candidate to an announced value.</summary>
    public void Change(TOwner owner, TValue candidate)
    {
        ref var value = ref reference(owner);
        if (StateValue.Same(value, candidate))
        {
            value = candidate;
            return;
        }
        Validate?.Invoke(owner, candidate);
        var previous = StateValue.Capture(value);
        value = candidate;
        try
        {
            Announce(owner, previous);
        }
        catch (Exception failure)
        {
            Undo(owner, previous, failure);
            throw;
        }
    }

    /// <summary>Puts the previous value back after a failed announcement and announces that too.</summary>
    public void Undo(TOwner owner, TValue previous, Exception failure)
    {
        ref var value = ref reference(owner);
        var failed = StateValue.Capture(value);
        value = previous;
        try
        {
            Announce(owner, failed);
        }
        catch (Exception second)
        {
            throw StateTransition.Failed(failure, second);
        }
    }

    void Announce(TOwner owner, TValue previous)
    {
        Invalidate?.Invoke(owner);
        Notify?.Invoke(owner, previous);
    }
}
