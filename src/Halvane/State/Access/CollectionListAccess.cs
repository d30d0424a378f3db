namespace Halvane;

/// <summary>
/// A list member held in a list that announces its edits itself. The owner listens to it, and so hears of edits made past this class too.
/// </summary>
public sealed class CollectionListAccess<TOwner, TList, T> : ListAccess<TOwner, TList, T>
    where TOwner : class
    where TList : SerializableList<T>, new()
{
    readonly FieldReference<TOwner, TList?> reference;
    readonly FieldReference<TOwner, TList?> bound;
    readonly Func<TOwner, StateListChangedHandler<T>> handler;

    /// <param name="member">The list member.</param>
    /// <param name="name">The field's name.</param>
    /// <param name="reference">The field with the list.</param>
    /// <param name="bound">The field with the list that the owner listens to.</param>
    /// <param name="handler">The owner's method that listens, equal each time.</param>
    public CollectionListAccess(
        StateMember member, string name, FieldReference<TOwner, TList?> reference, FieldReference<TOwner, TList?> bound,
        Func<TOwner, StateListChangedHandler<T>> handler) : base(member, name, reference)
    {
        this.reference = reference;
        this.bound = bound;
        this.handler = handler;
    }

    /// <summary>The list, listened to.</summary>
    public TList? Bound(TOwner owner)
    {
        Bind(owner);
        return reference(owner);
    }

    internal override void Bind(object target)
    {
        var owner = (TOwner)target;
        ref var current = ref bound(owner);
        var list = reference(owner);
        if (ReferenceEquals(current, list)) return;

        if (current is not null) current.Changed -= handler(owner);
        current = list;
        if (list is not null) list.Changed += handler(owner);
    }

    private protected override TList Create(T[] items) => StateCopy.FillList(new TList(), items);

    private protected override void Edit(TOwner owner, TList list, in StateListMutation<T> mutation)
    {
        Bind(owner);
        mutation.ApplyTo(list);
    }
}
