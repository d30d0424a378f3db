/*
 * Drives an Animator through small state graphs, one Step at a time. Start puts the animator on a
 * node in a new scene, and behaviours and the clip write what happens into a static list that
 * Start empties. The first test follows triggers and conditions from state to state, the second a
 * clip at double speed, its end, and what can be done with the animator while it is disabled.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Tests.Motion;

public sealed class AnimatorTests
{
    static readonly List<string> s_events = [];

    /// <summary>
    /// Notes "+name" on entering and "-name" on leaving; with a next it also sets that trigger
    /// while the state is being entered.
    /// </summary>
    sealed class Noting(string name, string? next = null) : StateBehaviour
    {
        public override void OnStateEnter(Animator animator)
        {
            s_events.Add("+" + name);
            if (next is not null) animator.SetTrigger(next);
        }

        public override void OnStateExit(Animator animator) => s_events.Add("-" + name);
    }

    /// <summary>
    /// Moves X from 0 to 4 in one second. The switch and the callback take no time, so the length
    /// is exactly 1.
    /// </summary>
    static readonly Clip s_open = new("open", (node, sequence) => sequence
        .Append(node.SwitchTo(true)).Append(node.LocalMoveXTo(4, 1).SetEase(TweenEase.Linear)).Append(() => s_events.Add("opened")));

    /// <summary>
    /// Hands the host back as well, since the caller has to dispose it.
    /// </summary>
    static (GameHost, Animator) Start(StateGraph graph)
    {
        s_events.Clear();
        var host = new GameHost();
        var animator = new Animator(graph);
        new Scene("Test").Add(new Node { animator });
        return (host, animator);
    }

    [Fact]
    public void Triggers_wait_for_their_way_and_ways_for_the_next_update()
    {
        var (host, animator) = Start(new StateGraph()
            .Add("load", behaviours: () => new Noting("load", next: "go"))
            .Add("menu", behaviours: () => new Noting("menu"))
            .Add("level", behaviours: () => new Noting("level"))
            .Connect("load", "menu", When.Trigger("go"))
            .Connect("menu", "level", When.Trigger("go"), When.Above("lives", 0))
            .ConnectAny("menu", When.Trigger("quit")));
        using var _ = host;

        // Entering load sets "go", but the way to menu is taken in the next update, so one Step
        // shows load alone.
        host.Step();
        Assert.Equal(("load", "+load"), (animator.CurrentState, string.Join(" ", s_events)));
        host.Step();
        Assert.Equal("+load -load +menu", string.Join(" ", s_events));

        // The way from load used up the first "go". This one finds lives at 0, which is not above
        // 0, so menu stays and the trigger waits; once lives is 1 the next Step takes it without
        // setting it again.
        animator.SetTrigger("go");
        host.Step();
        Assert.Equal("menu", animator.CurrentState);
        animator.SetInteger("lives", 1);
        host.Step();
        Assert.Equal("level", animator.CurrentState);
        host.Step();
        animator.SetTrigger("quit");
        host.Step();
        Assert.Equal("+load -load +menu -menu +level -level +menu", string.Join(" ", s_events));
    }

    [Fact]
    public void A_clip_plays_at_its_speed_can_be_sought_and_leads_on_when_it_ends()
    {
        var (host, animator) = Start(new StateGraph()
            .Add("idle").Add("open", s_open, speedParameter: "speed").Add("done")
            .SetDefault("speed", 2)
            .Connect("idle", "open", When.Trigger("play_open")).Connect("open", "done", When.Ended));
        using var _ = host;
        var node = animator.Node;
        // The first Step enters idle and the second open, still at X 0. The third plays 0.25 s at
        // speed 2, half of the clip, so X is 2; the fourth reaches 4. When.Ended is followed one
        // Step later.
        animator.SetTrigger("play_open");
        host.Step(0.25);
        host.Step(0.25);
        Assert.Equal((0f, 1.0), (node.LocalPosition.X, animator.GetLength("open")));
        host.Step(0.25);
        Assert.Equal(2, node.LocalPosition.X);

        // Stopping what moves the node by tweens is no business of its clips.
        Tweens.Kill(node);
        host.Step(0.25);
        Assert.Equal((4, "opened", "open"), (node.LocalPosition.X, string.Join(" ", s_events), animator.CurrentState));
        host.Step();
        Assert.Equal("done", animator.CurrentState);

        // X starts from 0 again, so the 4 must come from Play, which places the node at once even
        // while disabled. The count stays 1: jumping to the end does not call "opened" again.
        node.LocalPosition = default;
        animator.Enabled = false;
        Assert.True(animator.Play("open", 1));
        Assert.Equal((4, 1), (node.LocalPosition.X, s_events.Count));
        Assert.False(animator.Play("missing"));
        Assert.True(animator.PlayAsync("missing").IsCompleted);

        // With the animator disabled it is advanced by hand; no time is needed to be back in idle
        // with the default speed.
        animator.Rebind();
        animator.Advance(0);
        Assert.Equal(("idle", 2f), (animator.CurrentState, animator.GetFloat("speed")));
    }
}
