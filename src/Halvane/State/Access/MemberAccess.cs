namespace Halvane;

/// <summary>
/// What the generated code of a class says about one of its state fields. Everything that can be done with a member is done here and in the
/// derived classes, once for all state classes.
/// </summary>
public abstract class MemberAccess
{
    private protected MemberAccess(StateMember member, string name)
    {
        Member = member;
        Name = name;
    }

    /// <summary>No member for a passive field.</summary>
    public StateMember Member { get; }

    /// <summary>The field's name as it is written in the class.</summary>
    public string Name { get; }

    /// <summary>The object or the items belong to this owner alone.</summary>
    public bool Owned { get; init; }

    /// <summary>The field carries the attribute that the assembly marks accessors with.</summary>
    public bool Marked { get; init; }

    /// <summary>Leads to objects that may be owned elsewhere.</summary>
    internal virtual bool IsReference => false;

    internal virtual StateAccessor? AnyAccessor => null;

    internal virtual void VisitOwned(object owner, IStateOwnershipVisitor visitor) { }

    /// <summary>Listens to the list that is in the field now.</summary>
    internal virtual void Bind(object owner) { }

    internal virtual void ValidateStoredList(object owner) { }
    internal virtual void ValidateStoredValue(object owner) { }

    /// <summary>Takes this one member over from another object, as any other change.</summary>
    internal virtual bool ReplayMember(object owner, object source) => false;

    /// <summary>Copies into a new object, which nobody listens to yet.</summary>
    internal abstract void Copy(object source, object target, StateCopyContext context);

    /// <summary>Makes the target's member like the source's; what differs is announced.</summary>
    internal abstract void Replay(object source, object target, StateCopyContext context);

    internal virtual bool IsLink => false;

    /// <summary>Follows what the member holds now, if anybody wants to hear of its changes.</summary>
    internal void Relink(object owner)
    {
        if (IsLink && ((ILinkedStateObject)owner).StateLinks is { Retained: true } links) SetLink(owner, links);
    }

    internal virtual void SetLink(object owner, StateLinks links) { }
    internal virtual int FindTargets(object sourceRoot, object owner, IStateChangeSource source, ref IStateMemberReplay? target) => 0;

    /// <summary>What the member holds now, to be compared or put back later; nothing changes it.</summary>
    internal virtual object? CaptureState(object owner) => null;
    internal virtual bool SameState(object? previous, object? current) => true;

    /// <summary>Puts back without an announcement.</summary>
    internal virtual void RestoreState(object owner, object? captured) { }
}
