using System.Runtime.CompilerServices;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Knows the owner of every owned state object. An object has one owner at most, occurs once in what its owner owns, and never owns itself,
/// directly or through others. What a container owns comes and goes with it.
/// </summary>
public static partial class StateOwnership
{
    /// <summary>Keeps no object alive.</summary>
    static readonly ConditionalWeakTable<object, OwnershipSlot> owners = [];
    static readonly Lock ownershipGate = new();

    /// <summary>The container claims all that it holds: after loading or copying it.</summary>
    public static void Initialize(IStateOwnershipContainer owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        ApplyGraphTransition(new(), CaptureOwnedGraph(owner), allowExistingRoots: true);
    }

    /// <summary>The same for a new copy: its parts have claimed their own already, when they were copied.</summary>
    internal static void InitializeCopy(IStateOwnershipContainer copy) =>
        ApplyGraphTransition(new(), CaptureOwnedGraph(copy, isShallow: true), allowExistingRoots: true);

    internal static object? OwnerOf(object part)
    {
        lock (ownershipGate) return OwnerOfCore(part);
    }

    /// <summary>Whether another has taken the part over. Where it was it may still be found, but belongs there no more.</summary>
    static bool IsTaken(object part, object holder) => OwnerOf(part) is { } owner && owner != holder;

    /// <summary>What the container holds, but for what another has taken over.</summary>
    internal static IReadOnlyList<object> PartsOf(IStateOwnershipContainer owner)
    {
        var parts = new Parts();
        owner.VisitOwnedState(parts);
        if (parts.Count > 0) parts.RemoveAll(part => IsTaken(part, owner));
        return parts;
    }

    /// <summary>
    /// A snapshot has put the container back. Its parts of then are its own again, whoever has them: of several objects that are put back, another may
    /// still hold them. What it had and holds no more is free.
    /// </summary>
    internal static void Regain(IStateOwnershipContainer owner, IReadOnlyList<object> parts, IReadOnlyList<object> previous)
    {
        var kept = new ReferenceLookup<object>(parts);
        lock (ownershipGate)
        {
            foreach (var part in parts) Claim(part, owner);
            for (var i = 0; i < previous.Count; i++)
                if (!kept.Holds(i, previous[i])) ApplyGraphTransition(CaptureGraph(previous[i], owner, isRemoved: true), new(), allowExistingRoots: true);
        }
    }

    static void Claim(object part, object owner)
    {
        owners.GetOrCreateValue(part).Owner = owner;
        if (part is not IStateOwnershipContainer container) return;
        foreach (var inner in PartsOf(container))
            if (OwnerOfCore(inner) is null) Claim(inner, container);
    }

    /// <summary>Checks that an owned member may change from one object to another. Changes nothing.</summary>
    public static void ValidateTransition<T>(T previous, T current, object owner)
    {
        if (!ReferenceEquals(previous, current)) ValidateGraphTransition(CaptureGraph(previous, owner, isRemoved: true), CaptureGraph(current, owner));
    }

    /// <summary>Checks that an owned list may change its items. Changes nothing.</summary>
    public static void ValidateTransition<T>(IReadOnlyList<T>? previous, IReadOnlyList<T> current, object owner, string fieldName)
    {
        ArgumentNullException.ThrowIfNull(current);
        ValidateItems(current, fieldName);
        ValidateGraphTransition(CaptureDifference(previous, current, owner, isRemoved: true), CaptureDifference(current, previous, owner));
    }

    /// <summary>The same for one edit of the list: a single item is looked at alone, however long the list is.</summary>
    internal static void ValidateTransition<T>(IReadOnlyList<T>? list, in StateListMutation<T> edit, object owner, string fieldName)
    {
        if (edit.IsWhole)
        {
            ValidateTransition(list, (IReadOnlyList<T>)edit, owner, fieldName);
            return;
        }
        if (edit.Value is { } item && list is not null && StateListRules.HasEarlier<T, IReadOnlyList<T>>(in list, list.Count, item)) throw HeldTwice(fieldName);
        ValidateTransition(edit.PreviousItem, edit.Value, owner);
    }

    internal static void ValidateItems<T>(IReadOnlyList<T> items, string fieldName)
    {
        if (StateListRules.FindRepeated(items) >= 0) throw HeldTwice(fieldName);
    }

    static ArgumentException HeldTwice(string fieldName) => new($"Owned state collection '{fieldName}' cannot contain the same instance more than once.");

    /// <summary>Moves ownership after an owned member changed.</summary>
    public static void Reconcile(object? previous, object? current, object owner)
    {
        if (!ReferenceEquals(previous, current))
            ApplyGraphTransition(CaptureGraph(previous, owner, isRemoved: true), CaptureGraph(current, owner), allowExistingRoots: false);
    }

    /// <summary>Moves ownership after an owned list changed: what is in both lists stays as it is.</summary>
    public static void Reconcile<T>(IReadOnlyList<T>? previous, IReadOnlyList<T>? current, object owner) =>
        ApplyGraphTransition(
            CaptureDifference(previous, current, owner, isRemoved: true), CaptureDifference(current, previous, owner), allowExistingRoots: false);

    /// <summary>The same for one edit of the list, before it is made.</summary>
    internal static void Reconcile<T>(IReadOnlyList<T>? list, in StateListMutation<T> edit, object owner)
    {
        if (edit.IsWhole) Reconcile(list, (IReadOnlyList<T>)edit, owner);
        else Reconcile((object?)edit.PreviousItem, edit.Value, owner);
    }

    public static void ReconcileCanonicalized<T>(T previous, T current, object owner) => Reconcile(previous, current, owner);

    /// <summary>
    /// Brings ownership back in line with what the owner holds now, after something else than the expected value ended up in a member.
    /// Objects that it already owns are fine here.
    /// </summary>
    internal static void Settle(IReadOnlyList<object?> released, IStateOwnershipContainer owner)
    {
        // Nothing is claimed before all is let go: one of the objects may be a part of another.
        foreach (var node in released) ApplyGraphTransition(CaptureGraph(node, owner, isRemoved: true), new(), allowExistingRoots: true);
        ApplyGraphTransition(new(), CaptureOwnedGraph(owner), allowExistingRoots: true);
    }

    static OwnershipGraph CaptureGraph(object? node, object owner, bool isRemoved = false)
    {
        var graph = new OwnershipGraph(isRemoved);
        graph.AddRoot(node, owner);
        return graph;
    }

    static OwnershipGraph CaptureOwnedGraph(IStateOwnershipContainer owner, bool isShallow = false)
    {
        var graph = new OwnershipGraph(isShallow: isShallow);
        graph.AddChildren(owner);
        return graph;
    }

    /// <summary>The items that only the first list holds, with all that they own.</summary>
    static OwnershipGraph CaptureDifference<T>(IReadOnlyList<T>? list, IReadOnlyList<T>? other, object owner, bool isRemoved = false)
    {
        var (graph, others) = (new OwnershipGraph(isRemoved), new ReferenceLookup<T>(other));
        for (var i = 0; i < list?.Count; i++)
            if (list[i] is { } item && !others.Holds(i, item)) graph.AddRoot(item, owner);
        return graph;
    }

    static void ValidateGraphTransition(OwnershipGraph removed, OwnershipGraph added)
    {
        lock (ownershipGate) ValidateGraphTransitionCore(removed, added, allowExistingRoots: false);
    }

    static void ApplyGraphTransition(OwnershipGraph removed, OwnershipGraph added, bool allowExistingRoots)
    {
        lock (ownershipGate)
        {
            ValidateGraphTransitionCore(removed, added, allowExistingRoots);

            for (var i = removed.Edges.Count - 1; i >= 0; i--)
            {
                var edge = removed.Edges[i];
                if (!added.Holds(edge.Node, edge.Owner) && owners.TryGetValue(edge.Node, out var slot) && slot.Owner == edge.Owner)
                    slot.Owner = null;
            }
            foreach (var edge in added.Edges) owners.GetOrCreateValue(edge.Node).Owner = edge.Owner;
        }
    }

    static void ValidateGraphTransitionCore(OwnershipGraph removed, OwnershipGraph added, bool allowExistingRoots)
    {
        foreach (var edge in added.Edges)
        {
            var live = OwnerOfCore(edge.Node);
            if (live == edge.Owner)
            {
                if (edge.IsRoot && !allowExistingRoots && !removed.Holds(edge.Node, edge.Owner)) throw Repeated(edge.Node, edge.Owner);
            }
            else if (live is not null && !removed.Holds(edge.Node, live))
            {
                var name = live is EngineObject { Name.Length: > 0 } named ? $" \"{named.Name}\"" : "";
                throw new InvalidOperationException($"'{edge.Node.GetType()}' already belongs to '{live.GetType()}'{name}.");
            }
            ValidateProspectiveCycle(edge.Node, edge.Owner, removed, added);
        }
    }

    /// <summary>Walks up the owners that the node would have after the transition.</summary>
    static void ValidateProspectiveCycle(object node, object requestedOwner, OwnershipGraph removed, OwnershipGraph added)
    {
        HashSet<object>? visited = null;
        for (object? current = requestedOwner; current is not null;)
        {
            visited ??= new(ReferenceIdentityComparer<object>.Instance);
            if (current == node || !visited.Add(current))
                throw new InvalidOperationException($"Owned serialized graph contains a cycle through '{current.GetType()}'.");
            if (added.TryGetOwner(current, out var next))
            {
                current = next;
                continue;
            }
            next = OwnerOfCore(current);
            current = next is not null && removed.Holds(current, next) ? null : next;
        }
    }

    /// <summary>A destroyed object owns nothing any more: what it held can be used again.</summary>
    static object? OwnerOfCore(object node) =>
        owners.TryGetValue(node, out var slot) && EngineObject.Exists(slot.Owner) ? slot.Owner : null;

    static InvalidOperationException Repeated(object node, object owner) =>
        new($"Serialized node '{node.GetType()}' appears more than once in the owned graph of '{owner.GetType()}'.");

    sealed class Parts : List<object>, IStateOwnershipVisitor
    {
        public void Visit(object? node)
        {
            if (node is not null) Add(node);
        }
    }

    /// <summary>Nor does what is owned keep its owner alive.</summary>
    sealed class OwnershipSlot
    {
        readonly WeakReference<object?> owner = new(null);

        public object? Owner
        {
            get => owner.TryGetTarget(out var found) ? found : null;
            set => owner.SetTarget(value);
        }
    }
}
