using System.Collections;

namespace Halvane;

/// <summary>
/// The way to read and edit a list member of a state object. It holds no items, only the owner and how to reach its list: copies of it
/// see the same live contents. An edit that would change nothing is dropped.
/// </summary>
public readonly struct StateList<T> : IReadOnlyList<T>
{
    readonly object? owner;
    readonly IStateListAccess<T>? access;

    public StateList(object owner, IStateListAccess<T> access)
    {
        ArgumentNullException.ThrowIfNull(owner);
        ArgumentNullException.ThrowIfNull(access);
        this.owner = owner;
        this.access = access;
    }

    IStateListAccess<T> Access => access ?? throw new InvalidOperationException("This state list is not bound to an owner.");

    public int Count => Access.Count(owner!);

    public T this[int index] => Access.Get(owner!, index);

    public void Add(T item) => Mutate(new(this, StateListMutationKind.Add, item: item));

    public void Insert(int index, T item)
    {
        if ((uint)index > (uint)Count) throw new ArgumentOutOfRangeException(nameof(index));
        Mutate(new(this, StateListMutationKind.Insert, index, item: item));
    }

    public void Replace(int index, T item)
    {
        RequireIndex(index);
        if (!StateEquality<T>.Same(this[index], item)) Mutate(new(this, StateListMutationKind.Replace, index, item: item));
    }

    public bool Remove(T item)
    {
        var index = IndexOf(item);
        if (index < 0) return false;
        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        RequireIndex(index);
        Mutate(new(this, StateListMutationKind.Remove, index));
    }

    /// <summary>Both positions count in the list as it is before and after: the item ends at <paramref name="toIndex"/>.</summary>
    public void Move(int fromIndex, int toIndex)
    {
        RequireIndex(fromIndex);
        RequireIndex(toIndex);
        if (fromIndex != toIndex) Mutate(new(this, StateListMutationKind.Move, fromIndex, toIndex));
    }

    public void Clear()
    {
        if (Count > 0) Mutate(new(this, StateListMutationKind.Clear));
    }

    public void ReplaceAll(IReadOnlyList<T> replacement)
    {
        ArgumentNullException.ThrowIfNull(replacement);
        if (!ContentsEqual(replacement)) Mutate(new(this, StateListMutationKind.ReplaceAll, replacement: replacement));
    }

    public void ReplaceAll(IEnumerable<T> replacement)
    {
        ArgumentNullException.ThrowIfNull(replacement);
        ReplaceAll(replacement as IReadOnlyList<T> ?? new List<T>(replacement));
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public int IndexOf(T item)
    {
        for (var i = 0; i < Count; i++)
            if (StateEquality<T>.Same(this[i], item)) return i;
        return -1;
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void Mutate(in StateListMutation<T> mutation) => Access.Mutate(owner!, in mutation);

    void RequireIndex(int index)
    {
        if ((uint)index >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(index));
    }

    bool ContentsEqual(IReadOnlyList<T> candidate)
    {
        if (candidate.Count != Count) return false;
        for (var i = 0; i < candidate.Count; i++)
            if (!StateEquality<T>.Same(this[i], candidate[i])) return false;
        return true;
    }

    /// <summary>Reads the live list: an edit on the way is seen by the next step.</summary>
    public struct Enumerator : IEnumerator<T>
    {
        readonly StateList<T> owner;
        int index = -1;

        internal Enumerator(StateList<T> owner) => this.owner = owner;

        public readonly T Current => owner[index];
        readonly object? IEnumerator.Current => Current;

        public bool MoveNext() => ++index < owner.Count;
        public void Reset() => index = -1;
        public readonly void Dispose() { }
    }
}
