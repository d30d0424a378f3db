using Zarnock.Engine;

namespace Halvane;

/// <summary>A member that holds one value. Changes are announced, and taken back when announcing them fails.</summary>
public sealed class ValueAccess<TOwner, TValue> : MemberAccess where TOwner : class
{
    /// <summary>Copies hold the very same value. Other state that the member leads to has a copy of its own, which can't be taken over from here.</summary>
    static readonly bool isShared =
        typeof(TValue).IsValueType || typeof(TValue) == typeof(string) || typeof(TValue).IsAssignableTo(typeof(EngineObject));

    readonly FieldReference<TOwner, TValue> reference;
    readonly Action<TOwner, TValue> setter;
    StateAccessor<TOwner, TValue>? accessor;

    public ValueAccess(StateMember member, string name, FieldReference<TOwner, TValue> reference, Action<TOwner, TValue> setter)
        : base(member, name)
    {
        this.reference = reference;
        this.setter = setter;
    }

    /// <summary>Tells the owner of a change, with the value before it.</summary>
    public Action<TOwner, TValue>? Notify { get; init; }

    /// <summary>In place of <see cref="Notify"/> where the owner doesn't ask for the value before: works without a change too.</summary>
    public Action<TOwner>? Invalidate { get; init; }

    /// <summary>Throws to refuse a candidate.</summary>
    public Action<TOwner, TValue>? Validate { get; init; }

    /// <summary>Gets what the member's value announces itself.</summary>
    public StateLinkHandler<TOwner>? Linked { get; init; }

    /// <summary>Named for optional values: without reflection they can't tell what they may hold.</summary>
    public PropertyValueAdapter<TValue>? Values { get; init; }

    public StateAccessor<TOwner, TValue> Accessor =>
        accessor ??= new(Member, Name, owner => reference(owner), setter, Invalidate, Values ?? PropertyValueAdapters.Declared<TValue>());

    internal override bool IsReference => !Owned && !isShared;
    internal override StateAccessor AnyAccessor => Accessor;

    /// <summary>
    /// The whole way of a candidate: checked, stored, announced, or taken back. Members without checks, owner or link walk the same way in
    /// their generated setter, where it costs no calls.
    /// </summary>
    public void Change(TOwner owner, TValue candidate)
    {
        ref var value = ref reference(owner);
        if (StateValue.Same(value, candidate))
        {
            value = candidate;
            return;
        }
        if (Owned) StateOwnership.ValidateTransition(value, candidate, owner);
        Validate?.Invoke(owner, candidate);

        var previous = StateValue.Capture(value);
        value = candidate;
        try
        {
            if (Owned) StateOwnership.Reconcile(previous, candidate, owner);
            Announce(owner, previous);
        }
        catch (Exception failure)
        {
            Undo(owner, previous, failure, candidate);
            throw;
        }
    }

    /// <summary>Puts the previous value back after a failed announcement, and announces that too.</summary>
    public void Undo(TOwner owner, TValue previous, Exception failure, TValue candidate = default!)
    {
        ref var value = ref reference(owner);
        var failed = StateValue.Capture(value);
        value = previous;
        try
        {
            if (Owned) StateOwnership.Settle([candidate, failed], (IStateOwnershipContainer)owner);
            Announce(owner, failed);
        }
        catch (Exception second)
        {
            throw StateTransition.Failed(failure, second);
        }
    }

    void Announce(TOwner owner, TValue previous)
    {
        var stored = reference(owner);
        Relink(owner);
        Invalidate?.Invoke(owner);
        Notify?.Invoke(owner, previous);
        // The owner may have put another object in place, directly or by setting the member again.
        if (Owned && !ReferenceEquals(stored, reference(owner))) StateOwnership.Settle([stored], (IStateOwnershipContainer)owner);
    }

    internal override void VisitOwned(object owner, IStateOwnershipVisitor visitor)
    {
        if (Owned) visitor.Visit(reference((TOwner)owner));
    }

    internal override void ValidateStoredValue(object owner) => Validate?.Invoke((TOwner)owner, reference((TOwner)owner));

    internal override bool ReplayMember(object owner, object source)
    {
        if (Owned || source is not TOwner from || !isShared && (IsLink || reference(from) is IStateCopyable)) return false;
        setter((TOwner)owner, StateValue.Capture(reference(from)));
        return true;
    }

    internal override void Copy(object source, object target, StateCopyContext context) =>
        reference((TOwner)target) = StateCopy.CopyAny(ValueToCopy((TOwner)source, context), context);

    internal override void Replay(object source, object target, StateCopyContext context)
    {
        var value = ValueToCopy((TOwner)source, context);
        if (!StateCopy.TryReplayAny(reference((TOwner)target), value, context)) setter((TOwner)target, StateCopy.CopyAny(value, context));
    }

    TValue ValueToCopy(TOwner source, StateCopyContext context) => !Owned || context.Gives(reference(source), source) ? reference(source) : default!;

    internal override bool IsLink => Linked is not null;

    internal override void SetLink(object owner, StateLinks links)
    {
        if (Linked is { } linked) links.Set(this, (TOwner)owner, linked, reference((TOwner)owner) as IStateChangeSource);
    }

    internal override int FindTargets(object sourceRoot, object owner, IStateChangeSource source, ref IStateMemberReplay? target) =>
        IsLink && sourceRoot is TOwner root ? StateGraphReplay.FindTarget(reference(root), reference((TOwner)owner), source, ref target) : 0;

    internal override object? CaptureState(object owner) => StateValue.Capture(reference((TOwner)owner));
    internal override bool SameState(object? previous, object? current) => StateValue.Same((TValue)previous!, (TValue)current!);
    internal override void RestoreState(object owner, object? captured) => reference((TOwner)owner) = StateValue.Capture((TValue)captured!);
}
