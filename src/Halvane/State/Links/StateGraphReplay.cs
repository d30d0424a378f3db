/*
 * Finds the counterpart of a changed object by walking a source graph and its copy side by side,
 * then has it take over the one changed member. Both entry points require a source that supports
 * member replay, count the matches, and replay only when there is exactly one. FindItemTargets
 * pairs the items of two lists and hands each pair to FindTarget, which either descends into
 * nested graphs or tests for the source itself.
 */
namespace Halvane;

/// <summary>
/// Repeats a change of an authored object on its counterpart among the copies made of it. When there is none, or more than one, nothing
/// happens and the caller goes another way.
/// </summary>
public static class StateGraphReplay
{
    public static bool TryReplay(IStateLinkGraph targetRoot, IStateLinkGraph sourceRoot, IStateChangeSource source, StateMember member)
    {
        ArgumentNullException.ThrowIfNull(targetRoot);
        ArgumentNullException.ThrowIfNull(sourceRoot);
        ArgumentNullException.ThrowIfNull(source);
        member.Require();
        if (source is not IStateMemberReplay replay) return false;

        IStateMemberReplay? target = null;
        // A count of 0 or 2 ends at the comparison, so target is read only after a match has set
        // it. The result is also false when the counterpart declines the member.
        return targetRoot.FindStateGraphTargets(sourceRoot, source, ref target) == 1 && target!.ReplayStateMember(replay, member);
    }

    public static bool TryReplayItems<T>(IReadOnlyList<T> targets, IReadOnlyList<T> sources, IStateChangeSource source, StateMember member)
    {
        ArgumentNullException.ThrowIfNull(targets);
        ArgumentNullException.ThrowIfNull(sources);
        ArgumentNullException.ThrowIfNull(source);
        member.Require();
        if (source is not IStateMemberReplay replay) return false;

        IStateMemberReplay? target = null;
        return FindItemTargets(sources, targets, source, ref target) == 1 && target!.ReplayStateMember(replay, member);
    }

    /// <summary>Items with an identity are paired by it, others by their place.</summary>
    public static int FindItemTargets<T>(
        IReadOnlyList<T>? sourceItems, IReadOnlyList<T>? targetItems, IStateChangeSource source, ref IStateMemberReplay? target)
    {
        if (sourceItems is null || targetItems is null) return 0;
        var found = 0;
        for (var i = 0; i < sourceItems.Count; i++)
        {
            if (sourceItems[i] is not { } sourceItem) continue;
            if (sourceItem is IStateIdentity identity)
            {
                // The loop doesn't stop at the first match: two targets with the same identity
                // must count as 2, so that the caller sees the ambiguity.
                for (var j = 0; j < targetItems.Count; j++)
                    if (targetItems[j] is { } item && item.GetType() == sourceItem.GetType() && identity.SameStateIdentity(item))
                        found += FindTarget(sourceItem, item, source, ref target);
            }
            else if (i < targetItems.Count && targetItems[i] is { } item && item.GetType() == sourceItem.GetType())
            {
                found += FindTarget(sourceItem, item, source, ref target);
            }
        }
        return found;
    }

    /// <summary>Counts the targets inside one pair of counterparts.</summary>
    internal static int FindTarget(object? sourceItem, object? targetItem, IStateChangeSource source, ref IStateMemberReplay? target)
    {
        // A pair of graphs leaves the whole search to the target graph, including the test whether
        // the pair itself is the match.
        if (sourceItem is IStateLinkGraph sourceGraph && targetItem is IStateLinkGraph targetGraph)
            return targetGraph.FindStateGraphTargets(sourceGraph, source, ref target);
        if (sourceItem != source || sourceItem is not IStateMemberReplay || targetItem is not IStateMemberReplay replay) return 0;
        target = replay;
        return 1;
    }
}
