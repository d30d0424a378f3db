namespace Halvane;

/// <summary>
/// The subscriptions of one object to the state objects that its members refer to. They live from the first retain to the last release,
/// and each retains the links of what it listens to, so that a whole graph goes live from its top.
/// </summary>
public sealed class StateLinks(ILinkedStateObject owner)
{
    readonly Dictionary<MemberAccess, StateLink> links = [];
    int retainCount;
    bool traversing;

    public bool Retained => retainCount != 0;

    public void Retain()
    {
        RequireNoTraversal();
        retainCount = checked(retainCount + 1);
        if (retainCount > 1) return;

        traversing = true;
        try
        {
            SetAll();
        }
        catch (Exception failure)
        {
            retainCount = 0;
            try
            {
                SetAll();
            }
            catch (Exception second)
            {
                throw new AggregateException("State link retention failed and its rollback also failed.", failure, second);
            }
            throw;
        }
        finally
        {
            traversing = false;
        }
    }

    public void Release()
    {
        RequireNoTraversal();
        if (retainCount == 0) throw new InvalidOperationException("State links cannot be released without a matching retain.");
        retainCount--;
        if (retainCount > 0) return;

        traversing = true;
        try
        {
            SetAll();
        }
        catch
        {
            retainCount = 1;
            throw;
        }
        finally
        {
            traversing = false;
        }
    }

    internal int FindTargets(IStateLinkGraph sourceRoot, IStateChangeSource source, ref IStateMemberReplay? target)
    {
        RequireNoTraversal();
        if (!owner.StateTable.OwnerType.IsInstanceOfType(sourceRoot)) return 0;
        traversing = true;
        try
        {
            var found = 0;
            if (sourceRoot == source)
            {
                target = owner;
                found = 1;
            }
            foreach (var member in owner.StateTable.Members) found += member.FindTargets(sourceRoot, owner, source, ref target);
            return found;
        }
        finally
        {
            traversing = false;
        }
    }

    /// <summary>Makes the link of a member with one value follow that value.</summary>
    internal void Set<TOwner>(MemberAccess member, TOwner owner, StateLinkHandler<TOwner> handler, IStateChangeSource? value)
    {
        LinkOf(member, owner, handler).Follow(Retained ? value : null);
    }

    /// <summary>Makes the links of a list's items follow the list.</summary>
    internal void Set<TOwner, T>(MemberAccess member, TOwner owner, StateLinkHandler<TOwner> handler, IReadOnlyList<T>? items)
    {
        LinkOf(member, owner, handler).Follow(Retained ? items : null);
    }

    void SetAll()
    {
        foreach (var member in owner.StateTable.Members) member.SetLink(owner, this);
    }

    StateLink LinkOf<TOwner>(MemberAccess member, TOwner owner, StateLinkHandler<TOwner> handler)
    {
        if (!links.TryGetValue(member, out var link))
            links.Add(member, link = new(this, (IStateChangeSource source, in StateChange change) => handler(owner, source, in change)));
        return link;
    }

    void RequireNoTraversal()
    {
        if (traversing) throw new InvalidOperationException("State link graphs must be acyclic and cannot be traversed reentrantly.");
    }

    /// <summary>
    /// Retaining goes no further than to what is live already, so it misses a circle that an edit of a live member closes. A search goes all the
    /// way, here for nothing.
    /// </summary>
    void RequireNoWayBack(IStateLinkGraph item)
    {
        traversing = true;
        try
        {
            IStateMemberReplay? nothing = null;
            item.FindStateGraphTargets(item, null!, ref nothing);
        }
        finally
        {
            traversing = false;
        }
    }

    /// <summary>What one member is connected to.</summary>
    sealed class StateLink
    {
        readonly StateLinks links;
        readonly StateChangedHandler handler;
        readonly ReferenceBinding<object> bound;
        readonly IStateChangeSource?[] single = new IStateChangeSource?[1];

        public StateLink(StateLinks links, StateChangedHandler handler)
        {
            this.links = links;
            this.handler = handler;
            bound = new(Connect, Disconnect);
        }

        public void Follow(IStateChangeSource? value)
        {
            single[0] = value;
            bound.Reconcile(single);
        }

        public void Follow<T>(IReadOnlyList<T>? items) => bound.Reconcile(items);

        void Connect(object item)
        {
            if (item is IStateLinkGraph graph)
            {
                if (!links.traversing) links.RequireNoWayBack(graph);
                graph.RetainStateLinks();
            }
            if (item is IStateChangeSource source) source.Changed += handler;
        }

        void Disconnect(object item)
        {
            if (item is IStateChangeSource source) source.Changed -= handler;
            (item as IStateLinkGraph)?.ReleaseStateLinks();
        }
    }
}
