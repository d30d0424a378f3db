namespace Halvane;

/// <summary>The state members of one class, those of its bases first. One for each class.</summary>
public sealed partial class StateTable
{
    readonly StateTable? parent;
    readonly MemberAccess[] own;
    readonly StateAccessor[] ownAccessors;

    /// <param name="ownerType">The class.</param>
    /// <param name="parent">The table of the nearest base class that has one.</param>
    /// <param name="own">The members that the class itself declares, in order.</param>
    public StateTable(Type ownerType, StateTable? parent, params MemberAccess[] own)
    {
        OwnerType = ownerType;
        this.parent = parent;
        this.own = own;
        Members = StateArray.Concat(parent?.Members ?? [], own);
        ownAccessors = AccessorsOf(own);
        Accessors = StateArray.Concat(parent?.Accessors ?? StateAccessors.None, ownAccessors);
        MarkedAccessors = StateArray.Concat(parent?.MarkedAccessors ?? StateAccessors.None, AccessorsOf(Array.FindAll(own, member => member.Marked)));
    }

    public Type OwnerType { get; }
    public StateAccessor[] Accessors { get; }
    public StateAccessor[] MarkedAccessors { get; }
    internal MemberAccess[] Members { get; }

    /// <summary>Checks what a loader put into the fields, then claims and binds it. Once for each loaded object.</summary>
    public void CaptureAfterDeserialize(IStateObject owner)
    {
        ValidateStored(owner);
        StateOwnership.Initialize(owner);
        Follow(owner);
    }

    internal void VisitOwned(object owner, IStateOwnershipVisitor visitor)
    {
        foreach (var member in Members) member.VisitOwned(owner, visitor);
    }

    internal bool ReplayMember(object owner, object source, StateMember member) =>
        OwnerType.IsInstanceOfType(source) && Array.Find(Members, access => access.Member == member) is { } found && found.ReplayMember(owner, source);

    internal object CreateCopy(IStateObject source, StateCopyContext context)
    {
        var copy = (IStateObject)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        context.Register(source, copy);
        foreach (var member in Members) member.Copy(source, copy, context);
        // A derived class without generated code may have stored fields too.
        if (source.GetType() != OwnerType) StateCopy.CopyFieldsBelow(OwnerType, source, copy, context);
        StateOwnership.InitializeCopy(copy);
        Follow(copy);
        return copy;
    }

    internal void Replay(object source, object target, StateCopyContext context) => context.ReplayMembers(Members, source, target);

    /// <summary>Listens to what the fields hold now.</summary>
    internal void Follow(IStateObject owner)
    {
        foreach (var member in Members)
        {
            member.Bind(owner);
            member.Relink(owner);
        }
    }

    void ValidateStored(object owner)
    {
        parent?.ValidateStored(owner);
        foreach (var member in own) member.ValidateStoredList(owner);
        foreach (var member in own) member.ValidateStoredValue(owner);
    }

    static StateAccessor[] AccessorsOf(MemberAccess[] members)
    {
        StateAccessor[] accessors = [.. members.Select(member => member.AnyAccessor).OfType<StateAccessor>()];
        return accessors.Length == 0 ? StateAccessors.None : accessors;
    }
}
