/*
 * Walks depth first through what an object owns and records each node with its owner, so that
 * StateOwnership can check a whole transition before it changes any owner. AddRoot starts from one
 * node, AddChildren from a container's parts; both reach Add, which descends through
 * VisitOwnedState and comes back by Visit.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halvane;

static partial class StateOwnership
{
    /// <summary>
    /// All that one side of a transition owns, each object after its owner; a shallow one has only the roots. Of what is removed, parts that others own by
    /// now are left out.
    /// </summary>
    sealed class OwnershipGraph(bool isRemoved = false, bool isShallow = false) : IStateOwnershipVisitor
    {
        readonly Dictionary<object, object> ownerByNode = new(ReferenceIdentityComparer<object>.Instance);
        object? currentOwner;
        bool directChildrenAreRoots;

        public List<OwnershipEdge> Edges { get; } = [];

        public void AddRoot(object? node, object owner)
        {
            if (node is null) return;
            ArgumentNullException.ThrowIfNull(owner);
            Add(node, owner, isRoot: true);
        }

        public void AddChildren(IStateOwnershipContainer container) => VisitFrom(container, asRoots: true);

        public void Visit(object? node)
        {
            if (node is not null) Add(node, currentOwner!, directChildrenAreRoots);
        }

        public bool TryGetOwner(object node, [NotNullWhen(true)] out object? owner) => ownerByNode.TryGetValue(node, out owner);

        public bool Holds(object node, object owner) => TryGetOwner(node, out var found) && found == owner;

        void Add(object node, object owner, bool isRoot)
        {
            // The live owner decides: a node taken over by another is skipped with all below it.
            if (isRemoved && OwnerOfCore(node) != owner) return;
            if (TryGetOwner(node, out var other))
                throw other == owner
                    ? Repeated(node, owner)
                    : new InvalidOperationException(
                        $"Serialized node '{node.GetType()}' cannot belong to both '{other.GetType()}' and '{owner.GetType()}'.");
            // Recorded before descending, so a cycle ends at the checks above instead of recursing
            // forever.
            ownerByNode.Add(node, owner);
            Edges.Add(new(node, owner, isRoot));
            if (!isShallow && node is IStateOwnershipContainer container) VisitFrom(container, asRoots: false);
        }

        void VisitFrom(IStateOwnershipContainer container, bool asRoots)
        {
            // Nested visits overwrite these fields. If A holds container B and then C, C would be
            // recorded under B without the restore.
            var (owner, roots) = (currentOwner, directChildrenAreRoots);
            (currentOwner, directChildrenAreRoots) = (container, asRoots);
            try
            {
                container.VisitOwnedState(this);
            }
            finally
            {
                (currentOwner, directChildrenAreRoots) = (owner, roots);
            }
        }
    }

    /// <summary>
    /// IsRoot matters when the node already has this owner: a root is then refused unless allowed
    /// or also removed, a nested part passes.
    /// </summary>
    readonly record struct OwnershipEdge(object Node, object Owner, bool IsRoot);
}
