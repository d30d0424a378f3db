/*
 * Wraps a plain list and raises Changed once an edit has been applied, so listeners see the new
 * contents. Direct edits describe themselves through Publish, while edits that arrive as a
 * StateListMutation go through Apply, which raises the event itself. ReplaceStateContents is the
 * silent way in. Copying has two paths: CreateStateCopy fills a new list from CreateEmpty, and
 * CopyStateFrom edits an existing one through ReplaceAll.
 */
using System.Collections;

namespace Halvane;

/// <summary>
/// A list that tells its listeners of every edit after it is made. It rolls nothing back: that is what the owner's <see cref="StateList{T}"/> does.
/// </summary>
public abstract class SerializableList<T>
    : IList<T>, IReadOnlyList<T>, IStateCollectionMutationSource<T>, IStateListMutationTarget<T>, IStateCollectionMutationSink<T>, IStateCopyable
{
    /// <summary>
    /// Not readonly, because Apply and CreateStateCopy put a new list in its place.
    /// </summary>
    private protected List<T> items;

    private protected SerializableList() => items = [];
    private protected SerializableList(T[] initialItems) => items = [.. initialItems ?? throw new ArgumentNullException(nameof(initialItems))];

    public event StateListChangedHandler<T>? Changed;

    public int Count => items.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => items[index];
        set => Replace(index, value);
    }

    public void Add(T item)
    {
        items.Add(item);
        // Publish wants the count from before the edit. The item is already in, so a list that
        // grew from 3 to 4 reports 3; RemoveAt adds one for the same reason.
        Publish(StateListMutationKind.Add, items.Count - 1, item: item);
    }

    public void Insert(int index, T item)
    {
        items.Insert(index, item);
        Publish(StateListMutationKind.Insert, items.Count - 1, index, item: item);
    }

    public void Replace(int index, T item)
    {
        var previous = items[index];
        // Putting in the same state again raises no event.
        if (StateEquality<T>.Same(previous, item)) return;
        items[index] = item;
        Publish(StateListMutationKind.Replace, items.Count, index, item: item, previousItem: previous);
    }

    public void RemoveAt(int index)
    {
        var removed = items[index];
        items.RemoveAt(index);
        Publish(StateListMutationKind.Remove, items.Count + 1, index, previousItem: removed);
    }

    public bool Remove(T item)
    {
        var index = items.IndexOf(item);
        if (index < 0) return false;
        RemoveAt(index);
        return true;
    }

    public void Move(int fromIndex, int toIndex)
    {
        // The cast turns a negative index into a huge number, so one comparison checks both ends.
        if ((uint)fromIndex >= (uint)items.Count) throw new ArgumentOutOfRangeException(nameof(fromIndex));
        if ((uint)toIndex >= (uint)items.Count) throw new ArgumentOutOfRangeException(nameof(toIndex));
        if (fromIndex == toIndex) return;
        // The target index counts in the finished list. Moving 0 to 2 in [A, B, C, D] leaves [B,
        // C, D] after the removal, and inserting at 2 gives [B, C, A, D].
        var item = items[fromIndex];
        items.RemoveAt(fromIndex);
        items.Insert(toIndex, item);
        Publish(StateListMutationKind.Move, items.Count, fromIndex, toIndex);
    }

    public void Clear()
    {
        var count = items.Count;
        if (count == 0) return;
        items.Clear();
        Publish(StateListMutationKind.Clear, count);
    }

    /// <summary>Null empties the list.</summary>
    public void ReplaceAll(IEnumerable<T>? source)
    {
        // Read first: the source may be this list, or come lazily from it.
        List<T> replacement = source is null ? [] : [.. source];
        if (SameItems(replacement)) return;
        var count = items.Count;
        items.Clear();
        items.AddRange(replacement);
        Publish(StateListMutationKind.ReplaceAll, count);
    }

    public int IndexOf(T item) => items.IndexOf(item);
    public bool Contains(T item) => items.Contains(item);
    public void CopyTo(T[] array, int arrayIndex) => items.CopyTo(array, arrayIndex);
    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void IStateListMutationTarget<T>.Apply(in StateListMutation<T> mutation)
    {
        // Captured before the items change and announced after. Unlike the direct edits, this path
        // doesn't test whether anything would differ.
        var committed = mutation.CaptureCommitted();
        // Whoever still enumerates a replaced list goes on over the old one.
        if (mutation.Kind == StateListMutationKind.ReplaceAll) items = [.. mutation.ToArray()];
        else mutation.ApplyTo(items);
        Changed?.Invoke(in committed);
    }

    void IStateCollectionMutationSink<T>.ReplaceStateContents(T[]? source, int count)
    {
        // A null source or a count of zero or less leaves the list empty. The count may be smaller
        // than the array, whose remaining elements are ignored, but not larger.
        items.Clear();
        if (source is null || count <= 0) return;
        items.AddRange(new ReadOnlySpan<T>(source, 0, count));
    }

    private protected abstract SerializableList<T> CreateEmpty();

    object IStateCopyable.CreateStateCopy(StateCopyContext context)
    {
        var copy = CreateEmpty();
        // Registered while still empty, so the context already knows the copy when items that may
        // lead back to this list are copied.
        context.Register(this, copy);
        copy.items = [.. StateCopy.CopyItems(items, context)];
        return copy;
    }

    /// <summary>
    /// Listeners of this list hear of the replay as one ReplaceAll, or of nothing when the copied
    /// items are the same state.
    /// </summary>
    void IStateCopyable.CopyStateFrom(object source, StateCopyContext context) =>
        ReplaceAll(StateCopy.CopyItems(((SerializableList<T>)source).items, context));

    bool SameItems(List<T> other)
    {
        if (items.Count != other.Count) return false;
        for (var i = 0; i < items.Count; i++)
            if (!StateEquality<T>.Same(items[i], other[i])) return false;
        return true;
    }

    void Publish(
        StateListMutationKind kind, int previousCount, int index = -1, int destinationIndex = -1, T item = default!, T previousItem = default!)
    {
        // Without listeners no mutation is built at all.
        if (Changed is not { } changed) return;
        var mutation = StateListMutation<T>.CreateCommitted(items, kind, previousCount, index, destinationIndex, item, previousItem);
        changed(in mutation);
    }
}
