namespace Halvane;

/// <summary>Finds in one copy of a graph what corresponds to something in another.</summary>
public static class ModifierGraph
{
    public static BaseModifier? FindNode(BaseModifier? root, StateNodeId nodeId)
    {
        if (root is null || root.NodeId == nodeId) return root;
        for (var i = 0; i < root.Children?.Count; i++)
            if (FindNode(root.Children[i], nodeId) is { } found) return found;
        return null;
    }

    /// <summary>Repeats the change of one member of the authored graph on a copy of it; false when only a new copy can follow.</summary>
    /// <param name="root">The copy.</param>
    /// <param name="authoredModifier">The changed modifier.</param>
    /// <param name="source">What changed: the modifier or something inside it.</param>
    /// <param name="member">The changed member.</param>
    public static bool TryReplayState(BaseModifier? root, BaseModifier authoredModifier, IStateMemberReplay source, StateMember member)
    {
        if (FindNode(root, authoredModifier.NodeId) is not { } target) return false;
        if (((IStateMemberReplay)target).ReplayStateMember(source, member)) return true;
        if (source is IStateChangeSource changed && authoredModifier is IStateLinkGraph authored && target is IStateLinkGraph copy
            && StateGraphReplay.TryReplay(copy, authored, changed, member)) return true;
        return target.ReplayNestedStateMember(authoredModifier, source, member);
    }
}
