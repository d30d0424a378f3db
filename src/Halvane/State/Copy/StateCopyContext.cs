using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// One deep copy or replay. It remembers the copy of every object, so that what was shared stays shared and circles close on the copy.
/// </summary>
public sealed class StateCopyContext
{
    Dictionary<object, object>? copies;

    /// <summary>What was made like another object, or is about to be.</summary>
    readonly HashSet<object> replayed = new(ReferenceIdentityComparer<object>.Instance);

    /// <summary>Parts that have gone with an object that holds them.</summary>
    readonly HashSet<object> given = new(ReferenceIdentityComparer<object>.Instance);

    /// <summary>References to what others may own. They follow once all that is owned has its counterpart.</summary>
    readonly Queue<Action> references = [];
    bool isFollowing;
    int depth;

    /// <summary>What the first target belongs to, if it is a part. References lead to the other parts, but don't change them.</summary>
    object? whole;

    /// <summary>The owners above the first source. While its target is replayed, references to them lead to the owners above that.</summary>
    readonly List<object> owners = [];

    /// <summary>Records a copy. Do it before copying what the object holds: that may lead back to it.</summary>
    public void Register(object source, object copy)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(copy);
        copies ??= new(ReferenceIdentityComparer<object>.Instance);
        copies[source] = copy;
    }

    /// <summary>Arrays and lists are copied for each reference to them; only one that is inside itself leads back to the copy being made.</summary>
    internal Dictionary<object, object> OpenCollections { get; } = new(ReferenceIdentityComparer<object>.Instance);

    /// <summary>Strings, types, engine objects and templates are shared, all else is copied once.</summary>
    [return: NotNullIfNotNull(nameof(source))]
    public T? Copy<T>(T? source) where T : class => (T?)CopyObject(source);

    internal object? CopyObject(object? source) => source switch
    {
        null or string or Type or EngineObject or ITemplate => source,
        _ when copies?.GetValueOrDefault(source) is { } copy => copy,
        IStateCopyable copyable => copyable.CreateStateCopy(this),
        _ => StateCopy.CopyForeign(source, this),
    };

    /// <summary>
    /// Whether a part is copied together with an object that holds it. What went from one place to another may still be found in both: it goes with its
    /// owner alone, or with the first who holds it if nobody owns it any more, and only once.
    /// </summary>
    internal bool Gives(object? part, object holder) =>
        part is null || (StateOwnership.OwnerOf(part) is not { } owner || owner == holder) && given.Add(part);

    /// <summary>Makes an object that already exists like another of its type; false when only a copy can do that.</summary>
    public bool TryReplay<T>(T? target, T? source) where T : class => TryReplayObject(target, source);

    internal bool TryReplayObject(object? target, object? source)
    {
        if (ReferenceEquals(target, source)) return true;
        if (source is null || target is not IStateCopyable copyable || target.GetType() != source.GetType()) return false;
        // A shared object is met more than once. Where the sources share one no more, it stays with the first, and the others need copies.
        if (copies?.GetValueOrDefault(source) is { } copy) return copy == target;
        if (isFollowing && whole is not null && IsPartOfWhole(target) || !replayed.Add(target)) return false;
        BeginReplay(source, target);
        copyable.CopyStateFrom(source, this);
        EndReplay();
        return true;
    }

    internal void ReplayMembers(MemberAccess[] members, object source, object target)
    {
        BeginReplay(source, target);
        foreach (var member in members)
            if (member.IsReference) references.Enqueue(() => member.Replay(source, target, this));
            else member.Replay(source, target, this);
        EndReplay();
    }

    void BeginReplay(object source, object target)
    {
        Register(source, target);
        if (depth++ > 0) return;
        whole = null;
        // A part may refer to what it belongs to.
        for (var (from, to) = (OwnerOf(source), OwnerOf(target)); to is not null; (from, to) = (OwnerOf(from), OwnerOf(to)))
        {
            whole = to;
            if (from?.GetType() == to.GetType() && copies!.TryAdd(from, to)) owners.Add(from);
        }
    }

    void EndReplay()
    {
        if (depth == 1)
        {
            isFollowing = true;
            while (references.TryDequeue(out var replay)) replay();
            isFollowing = false;
            foreach (var owner in owners) copies!.Remove(owner);
            owners.Clear();
        }
        depth--;
    }

    bool IsPartOfWhole(object? part)
    {
        while (part is not null && part != whole) part = OwnerOf(part);
        return part is not null;
    }

    static object? OwnerOf(object? part) => part is null ? null : StateOwnership.OwnerOf(part);

    /// <summary>Fills a list like another, keeping the items that have a counterpart there.</summary>
    public void ReplayItems<T>(List<T> target, IReadOnlyList<T>? source)
    {
        ArgumentNullException.ThrowIfNull(target);
        var paired = PairItems(target, source);
        target.Clear();
        target.AddRange(paired);
    }

    public void ReplayItems<T>(StateList<T> target, IReadOnlyList<T>? source) => ReplayReferenceItems(target, source);

    /// <summary>The same by as few edits of the list as it takes.</summary>
    internal void ReplayReferenceItems<T>(StateList<T> target, IReadOnlyList<T>? source)
    {
        var paired = PairItems(target, source);
        try
        {
            EditInSteps(target, paired);
        }
        catch (Exception refusal) when (refusal is InvalidOperationException or ArgumentException)
        {
            // The owner may refuse a list on the way: it is longer until the last edit, and an item that went into another one is there twice.
            target.ReplaceAll(paired);
        }
    }

    static void EditInSteps<T>(StateList<T> target, T[] paired)
    {
        for (var i = 0; i < paired.Length; i++)
        {
            if (i < target.Count && ReferenceEquals(target[i], paired[i])) continue;
            var later = IndexOf(target, paired[i], i + 1);
            if (later >= 0) target.Move(later, i);
            else if (i >= target.Count || IndexOf(paired, target[i], i + 1) >= 0) target.Insert(i, paired[i]);
            else target.Replace(i, paired[i]);
        }
        for (var i = target.Count - 1; i >= paired.Length; i--) target.RemoveAt(i);
    }

    T[] PairItems<T>(IReadOnlyList<T> target, IReadOnlyList<T>? source)
    {
        if (source is null || source.Count == 0) return [];
        var taken = new bool[target.Count];
        var paired = new T[source.Count];
        for (var i = 0; i < paired.Length; i++)
        {
            if (source[i] is not { } item) continue;
            var partner = item is IStateIdentity identity ? FindIdentity(target, taken, identity) : FindPositional(target, taken, i, item);
            if (partner >= 0) taken[partner] = true;
            paired[i] = partner >= 0 && StateCopy.TryReplayAny(target[partner], item, this) ? target[partner] : StateCopy.CopyAny(item, this);
        }
        return paired;
    }

    static int FindIdentity<T>(IReadOnlyList<T> target, bool[] taken, IStateIdentity identity)
    {
        for (var i = 0; i < taken.Length; i++)
            if (!taken[i] && target[i] is { } item && item.GetType() == identity.GetType() && identity.SameStateIdentity(item)) return i;
        return -1;
    }

    static int FindPositional<T>(IReadOnlyList<T> target, bool[] taken, int index, object item) =>
        index < taken.Length && !taken[index] && target[index]?.GetType() == item.GetType() ? index : -1;

    static int IndexOf<T>(IReadOnlyList<T> list, T item, int start)
    {
        for (var i = start; i < list.Count; i++)
            if (ReferenceEquals(list[i], item)) return i;
        return -1;
    }
}
