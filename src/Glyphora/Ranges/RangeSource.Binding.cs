/*
 * Ties a source and its children to one text and one change sink. Bind and Unbind are counted: the
 * first bind takes the owner, its callbacks and the thread context, the last unbind drops them,
 * and both pass each call on to connectedChildren. ReconcileChildren brings that list in line with
 * Children when a tie comes or goes or the structure changes. The source's own ties are swapped
 * under gate, while children are called outside it.
 */
namespace Halvane;

partial class RangeSource
{
    /// <summary>Gives the source to a text. The same text may bind it several times, another one only after as many unbinds.</summary>
    internal void Bind(object owner, Action changed, Func<TextSnapshot> getSnapshot, TextSnapshot current)
    {
        ArgumentNullException.ThrowIfNull(owner);
        ArgumentNullException.ThrowIfNull(changed);
        ArgumentNullException.ThrowIfNull(getSnapshot);
        bool isFirst;
        lock (gate)
        {
            isFirst = boundOwner is null;
            if (isFirst)
            {
                (boundOwner, ownerCallback, snapshotProvider) = (owner, changed, getSnapshot);
                // NotifyChanged posts to this context when called from another, so the first bind
                // decides where the text is told of changes.
                boundContext = SynchronizationContext.Current;
                // A notification still waiting in the context carries the old number, and Deliver
                // then drops its owner callback.
                bindingGeneration++;
            }
            else if (boundOwner != owner)
            {
                throw new InvalidOperationException($"Range source {GetType().Name} is already bound to another Glyphora parser.");
            }
            bindingCount++;
        }
        if (current.IsValid) SetSnapshot(current);
        // The loop below binds each connected child once. Binding new ones here, too, would count
        // them twice, and a single Unbind would not release them.
        if (isFirst) ReconcileChildren(bindNew: false);
        foreach (var child in connectedChildren) child.Bind(owner, changed, getSnapshot, current);
    }

    internal void Unbind(object owner)
    {
        bool isLast;
        lock (gate)
        {
            if (boundOwner != owner) return;
            isLast = --bindingCount == 0;
            if (isLast)
            {
                (boundOwner, ownerCallback, snapshotProvider, boundContext) = (null, null, null, null);
                bindingGeneration++;
            }
        }
        foreach (var child in connectedChildren) child.Unbind(owner);
        // Has to follow the loop, since it empties connectedChildren and children would stay
        // bound. While a sink is left, they remain connected.
        if (isLast && ChangeSink is null) ReconcileChildren(bindNew: false);
    }

    internal void SetChangeSink(IRangeSourceChangeSink? sink)
    {
        if (sink is not null) ValidateGraph(this);
        lock (gate)
        {
            if (ChangeSink == sink) return;
            ChangeSink = sink;
        }
        // Comes before ReconcileChildren, which clears the list when neither sink nor owner is
        // left; the children would then keep the old sink.
        foreach (var child in connectedChildren)
            if (child.AttachmentParent == this) child.SetChangeSink(sink);
        ReconcileChildren(bindNew: true);
    }

    /// <summary>Gives new children the same text and sink as this source, and takes them from those that left.</summary>
    void ReconcileChildren(bool bindNew)
    {
        var (sink, owner) = (ChangeSink, boundOwner);
        if (sink is null && owner is null)
        {
            foreach (var child in connectedChildren)
                if (child.AttachmentParent == this) child.AttachmentParent = null;
            connectedChildren.Clear();
            return;
        }
        var (changed, getSnapshot, count, current) = (ownerCallback, snapshotProvider, bindingCount, snapshot);
        ReferenceIdentity.Reconcile(Children ?? [], connectedChildren, Connect, Disconnect);

        void Connect(RangeSource child)
        {
            child.AttachmentParent = this;
            if (sink is not null) child.SetChangeSink(sink);
            // Catches up with the parent's count: if that is bound three times, a new child is
            // bound three times, and three unbinds release both.
            for (var i = 0; bindNew && owner is not null && i < count; i++) child.Bind(owner, changed!, getSnapshot!, current);
        }

        void Disconnect(RangeSource child)
        {
            var isOurs = child.AttachmentParent == this;
            if (isOurs && sink is not null && child.ChangeSink == sink) child.SetChangeSink(null);
            for (var i = 0; owner is not null && i < count; i++) child.Unbind(owner);
            if (isOurs) child.AttachmentParent = null;
        }
    }

    internal static void ValidateGraph(RangeSource? root) => Visit(root, new(ReferenceEqualityComparer.Instance));

    /// <summary>Refuses sources that can be reached in two ways, from one root or from two.</summary>
    internal static void ValidateGraphs<TList>(TList roots) where TList : IReadOnlyList<RangeSource?>
    {
        var visited = new HashSet<RangeSource>(ReferenceEqualityComparer.Instance);
        for (var i = 0; i < roots.Count; i++) Visit(roots[i], visited);
    }

    static void Visit(RangeSource? node, HashSet<RangeSource> visited)
    {
        if (node is null) return;
        // The set is shared by all roots, so where A and B both hold C, the second visit to C
        // throws. It also ends a cycle before the recursion could run on.
        if (!visited.Add(node))
            throw new InvalidOperationException(
                $"Range-source graph contains the same '{node.GetType().FullName}' instance more than once or contains a cycle.");
        for (var i = 0; i < node.Children?.Count; i++) Visit(node.Children[i], visited);
    }
}
