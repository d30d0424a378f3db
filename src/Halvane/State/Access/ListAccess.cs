namespace Halvane;

/// <summary>
/// A member that holds a list. An edit is checked, applied and announced as a whole, or taken back and that announced too. The derived
/// classes know how a kind of list is made and edited.
/// </summary>
public abstract class ListAccess<TOwner, TStorage, T> : MemberAccess, IStateListAccess<T>
    where TOwner : class
    where TStorage : class, IReadOnlyList<T>
{
    /// <summary>The edit in place that is being announced, and behind it those whose listeners led to it.</summary>
    [ThreadStatic]
    static Announcement? announcing;

    readonly FieldReference<TOwner, TStorage?> reference;

    private protected ListAccess(StateMember member, string name, FieldReference<TOwner, TStorage?> reference) : base(member, name) =>
        this.reference = reference;

    /// <summary>Tells the owner of an edit that has been made.</summary>
    public StateListNotification<TOwner, T>? Notify { get; init; }

    /// <summary>Throws to refuse an edit; gets the list as it will be.</summary>
    public StateListNotification<TOwner, T>? Validate { get; init; }

    /// <summary>Gets what the items announce themselves.</summary>
    public StateLinkHandler<TOwner>? Linked { get; init; }

    public bool AllowNullItems { get; init; } = true;
    public bool AllowDuplicateReferences { get; init; } = true;

    /// <summary>Keeps copies of the items that callers bring, which share no storage with theirs.</summary>
    public bool DetachItems { get; init; }

    bool HasReferenceRules => !AllowNullItems || !AllowDuplicateReferences;

    public StateList<T> Of(TOwner owner) => new(owner, this);

    public int Count(object owner) => reference((TOwner)owner)?.Count ?? 0;

    public T Get(object owner, int index) => (reference((TOwner)owner) ?? throw new ArgumentOutOfRangeException(nameof(index)))[index];

    public void Mutate(object target, in StateListMutation<T> mutation)
    {
        var owner = (TOwner)target;
        Check(owner, in mutation);
        var edit = DetachItems ? mutation.Capture<AdaptiveStateCollectionElement<T>>() : mutation;
        if (Owned) StateOwnership.ValidateTransition(reference(owner), in edit, owner, Name);

        var rollback = edit.CaptureRollback();
        if (reference(owner) is not { } list || !EditsInPlace)
        {
            Exchange(owner, Create(edit.ToArray()), edit.CaptureCommitted(), rollback);
            return;
        }
        if (Owned) StateOwnership.Reconcile(list, in edit, owner);
        KeepContents(owner);
        var announcement = announcing = new(this, owner, rollback, announcing);
        try
        {
            Edit(owner, list, in edit);
        }
        catch (Exception failure)
        {
            announcing = announcement.Outer;
            try
            {
                list = reference(owner)!;
                rollback = announcement.Rollback;
                if (Owned) StateOwnership.Reconcile(list, in rollback, owner);
                Edit(owner, list, in rollback);
            }
            catch (Exception second)
            {
                throw StateTransition.Failed(failure, second);
            }
            throw;
        }
        finally
        {
            announcing = announcement.Outer;
        }
    }

    /// <summary>Puts another list in place. With equal contents that is not announced.</summary>
    public void Replace(TOwner owner, TStorage? candidate)
    {
        candidate ??= Create([]);
        if (HasReferenceRules || Validate is not null) Check(owner, StateListMutation<T>.CreateReplacement(candidate));
        var previous = reference(owner);
        if (Owned) StateOwnership.ValidateTransition(previous, candidate, owner, Name);

        if (StateCollection.ContentEquals<T, T, SameTypeStateCollectionElement<T, AdaptiveStateCollectionElement<T>>>(previous, candidate))
        {
            reference(owner) = candidate;
            Bind(owner);
            Relink(owner);
            return;
        }
        Exchange(owner, candidate, Replaced(candidate, previous), rollback: null);
    }

    /// <summary>Announces an edit that has been made.</summary>
    public void Commit(TOwner owner, in StateListMutation<T> mutation)
    {
        Relink(owner);
        Notify?.Invoke(owner, in mutation);
    }

    /// <summary>False for lists that are never changed, only replaced.</summary>
    private protected virtual bool EditsInPlace => true;

    private protected abstract TStorage Create(T[] items);

    /// <summary>Applies an edit to the list and announces it.</summary>
    private protected virtual void Edit(TOwner owner, TStorage list, in StateListMutation<T> mutation)
    {
        var committed = mutation.CaptureCommitted();
        mutation.ApplyTo((IList<T>)list);
        Commit(owner, in committed);
    }

    void Check(TOwner owner, in StateListMutation<T> mutation)
    {
        if (HasReferenceRules) StateListRules.ValidateReferences(in mutation, AllowNullItems, AllowDuplicateReferences, Name);
        Validate?.Invoke(owner, in mutation);
    }

    void Exchange(TOwner owner, TStorage candidate, StateListMutation<T> committed, StateListMutation<T>? rollback)
    {
        KeepContents(owner);
        var (previous, count) = (reference(owner), candidate.Count);
        reference(owner) = candidate;
        try
        {
            if (Owned) StateOwnership.Reconcile(previous, candidate, owner);
            Bind(owner);
            Commit(owner, in committed);
        }
        catch (Exception failure)
        {
            var failed = reference(owner);
            try
            {
                // The edit can't be undone step by step when a listener has put yet another list in place, or changed this one.
                var undone = failed == candidate && candidate.Count == count && rollback is { } step
                    ? step.CaptureCommitted()
                    : Replaced(previous ?? Create([]), failed);
                reference(owner) = previous;
                if (Owned) StateOwnership.Settle((IReadOnlyList<object?>)(failed ?? candidate), (IStateOwnershipContainer)owner);
                Bind(owner);
                Commit(owner, in undone);
            }
            catch (Exception second)
            {
                throw StateTransition.Failed(failure, second);
            }
            throw;
        }
    }

    /// <summary>The list is about to change. If a listener does it, the edit that it heard of can't be undone step by step any more, only as a whole.</summary>
    void KeepContents(TOwner owner)
    {
        for (var edit = announcing; edit is not null; edit = edit.Outer)
            if (edit.Access == this && edit.Owner == owner && edit.Rollback.Kind != StateListMutationKind.ReplaceAll)
                edit.Rollback = new(Of(owner), StateListMutationKind.ReplaceAll, replacement: edit.Rollback.ToArray());
    }

    static StateListMutation<T> Replaced(TStorage current, TStorage? previous) =>
        StateListMutation<T>.CreateCommitted(current, StateListMutationKind.ReplaceAll, previous?.Count ?? 0);

    internal override bool IsReference => !Owned && !StateEquality<T>.ByValue;

    internal override void VisitOwned(object owner, IStateOwnershipVisitor visitor)
    {
        if (!Owned || reference((TOwner)owner) is not { } list) return;
        for (var i = 0; i < list.Count; i++) visitor.Visit(list[i]);
    }

    internal override void ValidateStoredList(object target)
    {
        var owner = (TOwner)target;
        var list = reference(owner) ??= Create([]);
        Check(owner, StateListMutation<T>.CreateReplacement(list));
        if (Owned) StateOwnership.ValidateItems(list, Name);
    }

    internal override void Copy(object source, object target, StateCopyContext context) =>
        reference((TOwner)target) = ItemsToCopy((TOwner)source, context) is { } items ? Create(StateCopy.CopyItems(items, context)) : null;

    internal override void Replay(object source, object target, StateCopyContext context) =>
        StateCopy.ReplayAnyItems(Of((TOwner)target), ItemsToCopy((TOwner)source, context), context);

    IReadOnlyList<T>? ItemsToCopy(TOwner source, StateCopyContext context)
    {
        var items = reference(source);
        return Owned && items is not null ? [.. items.Where(item => context.Gives(item, source))] : items;
    }

    internal override bool IsLink => Linked is not null;

    internal override void SetLink(object owner, StateLinks links)
    {
        if (Linked is { } linked) links.Set(this, (TOwner)owner, linked, reference((TOwner)owner));
    }

    internal override int FindTargets(object sourceRoot, object owner, IStateChangeSource source, ref IStateMemberReplay? target) =>
        IsLink && sourceRoot is TOwner root
            ? StateGraphReplay.FindItemTargets(reference(root), reference((TOwner)owner), source, ref target)
            : 0;

    internal override object CaptureState(object owner) => new Contents(reference((TOwner)owner));

    internal override bool SameState(object? previous, object? current) => ((Contents)previous!).Snapshot.ContentEquals(in ((Contents)current!).Snapshot);

    internal override void RestoreState(object target, object? captured)
    {
        ref var list = ref reference((TOwner)target);
        ref readonly var snapshot = ref ((Contents)captured!).Snapshot;
        if (snapshot.IsNull) list = null;
        else if (EditsInPlace) snapshot.CopyTo((IList<T>)(list ??= Create([])));
        else list = Create(snapshot.ToArray()!);
    }

    sealed class Announcement(MemberAccess access, TOwner owner, StateListMutation<T> rollback, Announcement? outer)
    {
        public readonly MemberAccess Access = access;
        public readonly TOwner Owner = owner;
        public readonly Announcement? Outer = outer;
        public StateListMutation<T> Rollback = rollback;
    }

    /// <summary>The list and its items' own state at one moment.</summary>
    sealed class Contents
    {
        public readonly StateCollectionSnapshot<T, StateElement<T, TStorage>.Record, StateElement<T, TStorage>> Snapshot;

        public Contents(IReadOnlyList<T>? list) => Snapshot.Capture(list);
    }
}
