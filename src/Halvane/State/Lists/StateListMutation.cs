using System.Collections;

namespace Halvane;

/// <summary>
/// One edit of a state list. Before it is applied it reads as the list as it will be, without copying it: validators check that. Its
/// committed copy is what listeners get: it reads as the list as it became, and knows what was there before.
/// </summary>
public readonly struct StateListMutation<T> : IReadOnlyList<T>
{
    readonly StateList<T> source;
    readonly IReadOnlyList<T>? replacement;
    readonly IReadOnlyList<T>? committedItems;
    readonly int committedPreviousCount;
    readonly T committedPreviousItem;
    readonly bool committed;

    internal StateListMutation(
        StateList<T> source, StateListMutationKind kind, int index = -1, int destinationIndex = -1, T item = default!,
        IReadOnlyList<T>? replacement = null, int committedPreviousCount = 0, T committedPreviousItem = default!, bool committed = false,
        IReadOnlyList<T>? committedItems = null)
    {
        this.source = source;
        this.replacement = replacement;
        this.committedItems = committedItems;
        this.committedPreviousCount = committedPreviousCount;
        this.committedPreviousItem = committedPreviousItem;
        this.committed = committed;
        Kind = kind;
        Index = index;
        DestinationIndex = destinationIndex;
        Value = item;
    }

    /// <summary>A whole candidate list as an edit, for the validators that read edits.</summary>
    public static StateListMutation<T> CreateReplacement(IReadOnlyList<T> replacement)
    {
        ArgumentNullException.ThrowIfNull(replacement);
        return new(default, StateListMutationKind.ReplaceAll, replacement: replacement);
    }

    /// <summary>An edit that has been made by other means and is announced afterwards.</summary>
    public static StateListMutation<T> CreateCommitted(
        IReadOnlyList<T> current, StateListMutationKind kind, int previousCount, int index = -1, int destinationIndex = -1,
        T item = default!, T previousItem = default!)
    {
        ArgumentNullException.ThrowIfNull(current);
        return new(default, kind, index, destinationIndex, item, null, previousCount, previousItem, true, current);
    }

    public StateListMutationKind Kind { get; }

    /// <summary>Where the edit works; -1 for kinds without a place, also for an appended item.</summary>
    public int Index { get; }

    /// <summary>Where a moved item ends.</summary>
    public int DestinationIndex { get; }

    /// <summary>The item that an added, inserted or replacing edit brings.</summary>
    public T Value { get; }

    public StateChangeKind ChangeKind =>
        Kind <= StateListMutationKind.ReplaceAll ? (StateChangeKind)(Kind + 1) : throw new ArgumentOutOfRangeException();

    /// <summary>As <see cref="Index"/>, but an appended item has its place too.</summary>
    public int AffectedIndex => Kind == StateListMutationKind.Add ? PreviousCount : Index;

    public int PreviousCount => committed ? committedPreviousCount : source.Count;

    /// <summary>The item that was replaced or removed.</summary>
    public T PreviousItem => committed ? committedPreviousItem : TakesItem ? source[Index] : default!;

    /// <summary>It may change all items. Any other edit takes out or puts in one, or moves it.</summary>
    internal bool IsWhole => Kind is StateListMutationKind.Clear or StateListMutationKind.ReplaceAll;

    bool TakesItem => Kind is StateListMutationKind.Replace or StateListMutationKind.Remove;

    public int Count => committed
        ? committedItems?.Count ?? source.Count
        : Kind switch
        {
            StateListMutationKind.Add or StateListMutationKind.Insert => source.Count + 1,
            StateListMutationKind.Remove => source.Count - 1,
            StateListMutationKind.Clear => 0,
            StateListMutationKind.ReplaceAll => replacement!.Count,
            _ => source.Count,
        };

    public T this[int index]
    {
        get
        {
            if ((uint)index >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(index));
            if (committed) return committedItems is null ? source[index] : committedItems[index];
            return Kind switch
            {
                StateListMutationKind.Add => index == source.Count ? Value : source[index],
                StateListMutationKind.Insert => index == Index ? Value : source[index > Index ? index - 1 : index],
                StateListMutationKind.Replace => index == Index ? Value : source[index],
                StateListMutationKind.Remove => source[index >= Index ? index + 1 : index],
                StateListMutationKind.Move => source[BeforeMove(index)],
                StateListMutationKind.ReplaceAll => replacement![index],
                _ => throw new ArgumentOutOfRangeException(nameof(index)),
            };
        }
    }

    int BeforeMove(int index)
    {
        if (index == DestinationIndex) return Index;
        if (Index <= index && index < DestinationIndex) return index + 1;
        if (DestinationIndex < index && index <= Index) return index - 1;
        return index;
    }

    /// <summary>The item that the edit puts in place, if it does.</summary>
    public bool TryGetCurrentItem(out T item)
    {
        switch (Kind)
        {
            case StateListMutationKind.Add or StateListMutationKind.Insert or StateListMutationKind.Replace:
                item = Value;
                return true;
            case StateListMutationKind.Move:
                item = this[DestinationIndex];
                return true;
            default:
                item = default!;
                return false;
        }
    }

    public StateChange ToStateChange(StateMember member) => new(member, ChangeKind, AffectedIndex, DestinationIndex);

    public T[] ToArray() => Copy(this);

    public void ApplyTo(IList<T> target)
    {
        ArgumentNullException.ThrowIfNull(target);
        if (target is IStateListMutationTarget<T> whole)
        {
            whole.Apply(in this);
            return;
        }
        switch (Kind)
        {
            case StateListMutationKind.Add:
                target.Add(Value);
                break;
            case StateListMutationKind.Insert:
                target.Insert(Index, Value);
                break;
            case StateListMutationKind.Replace:
                target[Index] = Value;
                break;
            case StateListMutationKind.Remove:
                target.RemoveAt(Index);
                break;
            case StateListMutationKind.Move:
                var moved = target[Index];
                target.RemoveAt(Index);
                target.Insert(DestinationIndex, moved);
                break;
            case StateListMutationKind.Clear:
                target.Clear();
                break;
            case StateListMutationKind.ReplaceAll:
                // Copied first: the replacement may be the target itself, or a view of it.
                var items = replacement is null ? ToArray() : Copy(replacement);
                target.Clear();
                if (target is List<T> list) list.AddRange(items);
                else foreach (var item in items) target.Add(item);
                break;
            default:
                throw new ArgumentOutOfRangeException();
        }
    }

    /// <summary>The edit that undoes this one. Take it before this one is applied.</summary>
    public StateListMutation<T> CaptureRollback() => Kind switch
    {
        StateListMutationKind.Add => new(source, StateListMutationKind.Remove, source.Count),
        StateListMutationKind.Insert => new(source, StateListMutationKind.Remove, Index),
        StateListMutationKind.Replace => new(source, StateListMutationKind.Replace, Index, item: source[Index]),
        StateListMutationKind.Remove => new(source, StateListMutationKind.Insert, Index, item: source[Index]),
        StateListMutationKind.Move => new(source, StateListMutationKind.Move, DestinationIndex, Index),
        StateListMutationKind.Clear or StateListMutationKind.ReplaceAll =>
            new(source, StateListMutationKind.ReplaceAll, replacement: Copy(source)),
        _ => throw new ArgumentOutOfRangeException(),
    };

    /// <summary>What listeners get once the edit is applied. Take it before.</summary>
    public StateListMutation<T> CaptureCommitted() =>
        new(source, Kind, Index, DestinationIndex, Value, replacement, source.Count, TakesItem ? source[Index] : default!, true);

    /// <summary>The same edit with detached copies of the items it brings.</summary>
    public StateListMutation<T> Capture<TElementSnapshot>() where TElementSnapshot : struct, IStateCollectionElementSnapshot<T>
    {
        var rule = default(TElementSnapshot);
        switch (Kind)
        {
            case StateListMutationKind.Add or StateListMutationKind.Insert or StateListMutationKind.Replace:
                return new(source, Kind, Index, DestinationIndex, rule.Capture(Value), replacement);
            case StateListMutationKind.ReplaceAll:
                var items = new T[replacement!.Count];
                for (var i = 0; i < items.Length; i++) items[i] = rule.Capture(replacement[i]);
                return new(source, Kind, Index, DestinationIndex, Value, items);
            default:
                return this;
        }
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    static T[] Copy<TList>(TList list) where TList : IReadOnlyList<T>
    {
        if (list.Count == 0) return [];
        var items = new T[list.Count];
        for (var i = 0; i < items.Length; i++) items[i] = list[i];
        return items;
    }

    public struct Enumerator : IEnumerator<T>
    {
        readonly StateListMutation<T> owner;
        int index = -1;

        internal Enumerator(in StateListMutation<T> owner) => this.owner = owner;

        public readonly T Current => owner[index];
        readonly object? IEnumerator.Current => Current;

        public bool MoveNext() => ++index < owner.Count;
        public void Reset() => index = -1;
        public readonly void Dispose() { }
    }
}
