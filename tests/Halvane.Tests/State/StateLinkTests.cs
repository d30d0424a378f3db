/*
 * Exercises how a change in one linked state object reaches the object that links to it. The tests
 * work on a chain of three, built once per test, and the constructor listens to the top alone, so
 * an entry in heard comes from the top itself or was passed up through links. Passing up needs a
 * counted retain through IStateLinkGraph. The replay test needs no retain: it carries a member's
 * value from one graph to a copy of it.
 */
namespace Halvane.Tests.State;

public sealed partial class StateLinkTests
{
    [StateSource]
    partial class Chain
    {
        [StateProperty, StateLink] Chain? next;
        [StateList, StateLink] List<Chain>? others;
        [StateProperty] int weight;
    }

    sealed partial class Rope : Chain
    {
        [StateProperty] int length;
    }

    readonly Chain top = new() { Next = new() { Next = new() } };
    readonly List<(IStateChangeSource, StateMember)> heard = [];

    public StateLinkTests() => top.Changed += (IStateChangeSource source, in StateChange change) => heard.Add((source, change.Member));

    [Fact]
    public void A_change_deep_inside_reaches_the_top_while_it_is_retained()
    {
        var deepest = top.Next!.Next!;
        IStateLinkGraph graph = top;
        deepest.Weight = 1;
        Assert.Empty(heard);

        graph.RetainStateLinks();
        graph.RetainStateLinks();
        // Two retains and one release leave a count of one, so the weight set to 2 is still heard;
        // only the second release below ends it.
        graph.ReleaseStateLinks();
        deepest.Weight = 2;
        Assert.Equal([(deepest, Chain.Members.Weight)], heard);

        graph.ReleaseStateLinks();
        deepest.Weight = 3;
        Assert.Single(heard);
        Assert.Equal("State links cannot be released without a matching retain.", Assert.Throws<InvalidOperationException>(graph.ReleaseStateLinks).Message);
    }

    [Fact]
    public void Links_follow_the_members()
    {
        var (before, after, listed) = (top.Next!, new Chain(), new Chain());
        ((IStateLinkGraph)top).RetainStateLinks();
        top.Next = after;
        top.Others.Add(listed);
        heard.Clear();

        // Chained assignment runs from right to left: listed is set first, then after, then
        // before. The last is no longer linked, so it adds no entry.
        before.Weight = after.Weight = listed.Weight = 1;
        top.Others.Clear();
        listed.Weight = 2;

        Assert.Equal([(listed, Chain.Members.Weight), (after, Chain.Members.Weight), (top, Chain.Members.Others)], heard);
    }

    [Fact]
    public void A_circle_can_not_be_retained()
    {
        var last = top.Next!.Next!;
        last.Next = top;

        var error = Assert.Throws<InvalidOperationException>(((IStateLinkGraph)top).RetainStateLinks);

        Assert.Equal("State link graphs must be acyclic and cannot be traversed reentrantly.", error.Message);
        // The circle is opened again to show that the failed retain left no link listening halfway
        // down.
        last.Next = null;
        heard.Clear();
        last.Weight = 1;
        Assert.Empty(heard);

        ((IStateLinkGraph)top).RetainStateLinks();
        Assert.Equal(error.Message, Assert.Throws<InvalidOperationException>(() => last.Next = top).Message);
        Assert.Equal(error.Message, Assert.Throws<InvalidOperationException>(() => last.Others.Add(new() { Next = top })).Message);
        heard.Clear();
        last.Weight = 2;
        Assert.Equal([(last, Chain.Members.Weight)], heard);
    }

    [Fact]
    public void A_change_is_repeated_on_the_one_counterpart_in_a_copy()
    {
        top.Others.Add(new Chain());
        var copy = StateCopy.Copy(top);
        var changed = top.Others[0];
        changed.Weight = 7;

        Assert.True(StateGraphReplay.TryReplay(copy, top, changed, Chain.Members.Weight));
        Assert.Equal((7, 0), (copy.Others[0].Weight, copy.Next!.Weight));

        top.Others.Add(changed);
        copy.Others.Add(new Chain());
        // With changed in the list twice, its counterpart in the copy is ambiguous, so nothing is
        // replayed, although both lists have two items.
        Assert.False(StateGraphReplay.TryReplay(copy, top, changed, Chain.Members.Weight));
        Assert.False(((IStateMemberReplay)copy).ReplayStateMember(top, Chain.Members.Next));
        Assert.False(((IStateMemberReplay)new Rope()).ReplayStateMember(top, Chain.Members.Weight));
    }
}
