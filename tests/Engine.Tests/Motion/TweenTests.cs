/*
 * Checks what tweens do to nodes over time, and how they end. A table of movements is sampled
 * every quarter of a second; the other tests cover time scale and pause, awaiting, destroyed
 * targets, failing callbacks and rotation modes. The last ones are about cost: how long the host
 * may sleep, when endless movement rests, and that moving takes no memory. Each test makes its own
 * host before its tweens, and nothing moves until that host steps.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Zarnock.Engine.Tests.Motion;

public sealed class TweenTests
{
    /// <summary>
    /// Each row of X holds the position at 0, 0.25, 0.5 s and so on. For the eased sequence, InQuad
    /// at 0.25 gives 0.0625 of a way of 8, which is 0.5; the way back passes the same values in
    /// reverse.
    /// </summary>
    static readonly Dictionary<string, (Action<Node> Build, float[] X)> s_movements = new()
    {
        ["starts from where the node is when the delay is over"] = (n =>
        {
            // The node is put at 2 during the delay, so the tween runs from 2 to 10 and gains 2
            // each quarter. Taking its start when it was built would have begun at 0.
            n.LocalMoveXTo(10, 1).SetEase(TweenEase.Linear).SetDelay(0.5f);
            Tween.After(0.25f, () => n.LocalPosition = new(2, 0, 0));
        }, [0, 2, 2, 4, 6, 8, 10, 10]),
        ["goes on by its own way each round"] = (n => n.LocalMoveXTo(4, 0.5f).SetEase(TweenEase.Linear).SetRelative().SetLoops(2, LoopKind.Continue),
            [0, 2, 4, 6, 8, 8]),
        ["comes back"] = (n => n.LocalMoveXTo(4, 0.5f).SetEase(TweenEase.Linear).SetLoops(2, LoopKind.BackAndForth), [0, 2, 4, 2, 0, 0]),
        ["replays both steps from their own starts"] = (n => new Sequence()
            .Append(n.LocalMoveXTo(4, 0.5f).SetEase(TweenEase.Linear)).Append(n.LocalMoveXTo(0, 0.25f)).SetLoops(2),
            [0, 2, 4, 0, 2, 4, 0]),
        ["runs back through the steps of an eased sequence"] = (n => new Sequence()
            .Append(n.LocalMoveXTo(4, 0.5f).SetEase(TweenEase.Linear)).Append(n.LocalMoveXTo(8, 0.5f).SetEase(TweenEase.Linear))
            .SetEase(TweenEase.InQuad).SetLoops(2, LoopKind.BackAndForth),
            [0, 0.5f, 2, 4.5f, 8, 4.5f, 2, 0.5f, 0]),
        ["rests where it was after a punch"] = (n => n.PunchPosition(new(8, 0, 0), 0.25f), [0, 0]),
        ["follows a path at an even speed"] = (n => n.MoveAlong([new(1, 0, 0), new(4, 0, 0)], 1).SetEase(TweenEase.Linear), [0, 1, 2, 3, 4]),
    };

    public static TheoryData<string> Movements => [.. s_movements.Keys];

    [Theory, MemberData(nameof(Movements))]
    public void A_node(string movement)
    {
        var (build, expected) = s_movements[movement];
        using var host = new GameHost();
        var node = new Node();
        build(node);
        // Begins the movement without letting time pass, so the first sample is the start.
        host.Step(0);
        var seen = new List<float> { node.LocalPosition.X };
        while (seen.Count < expected.Length)
        {
            // The table sets the number of steps; a value repeated at the end of a row shows that
            // the node stays there.
            host.Step(0.25);
            seen.Add(MathF.Round(node.LocalPosition.X, 3));
        }
        Assert.Equal(expected, seen);
    }

    [Fact]
    public void Time_scale_pause_and_elapsed_share()
    {
        using var host = new GameHost();
        var node = new Node();
        // Two rounds of 0.5 s make 1 s, and the share counts over both. A step of 0.5 at scale 0.5
        // is thus 0.25 here, but 0.5 for the unscaled tween.
        var scaled = node.ScaleTo(2, 0.5f).SetLoops(2);
        var unscaled = node.LocalMoveXTo(1, 1).SetUnscaled();
        host.Time.Scale = 0.5f;
        host.Step(0.5);
        Assert.Equal((0.25, 0.5), (scaled.ElapsedShare, unscaled.ElapsedShare));

        // Finds both tweens by their target and holds the unscaled one too; after Resume they go
        // on from the same shares.
        Tweens.Pause(node);
        host.Step(1);
        Assert.Equal((0.25, 0.5), (scaled.ElapsedShare, unscaled.ElapsedShare));

        Tweens.Resume(node);
        host.Step(0.5);
        Assert.Equal((0.5, 1), (scaled.ElapsedShare, unscaled.ElapsedShare));
    }

    [Fact]
    public void Awaiting_ends_with_the_end_a_kill_and_a_cancellation()
    {
        using var host = new GameHost();
        var node = new Node(rect: new UiRect());
        using var cancel = new CancellationTokenSource();
        var ended = Wait(node.ScaleTo(2, 0.25f));
        // A tween of the Rect also counts as one of the node, so killing by the node ends it. The
        // await then returns normally instead of throwing.
        var killed = Wait(node.Rect!.MoveTo(Vector2.One, 9));
        // Without a target the kill below can't reach it; the token has to end it, and the tween
        // must stop along with the wait.
        var cancelled = node.ScaleTo(2, 9).SetId("other").SetTarget(null).WaitAsync(cancel.Token);

        host.Step(0.25);
        Assert.Equal((true, false, false), (ended.IsCompleted, killed.IsCompleted, cancelled.IsCompleted));

        Tweens.Kill(node);
        cancel.Cancel();
        Assert.True(killed.IsCompletedSuccessfully);
        Assert.True(cancelled.IsCanceled);
        Assert.False(Tweens.IsPlaying("other"));

        // Turns the awaitable tween into a Task whose state can be looked at.
        static async Task Wait(Tween tween) => await tween;
    }

    [Fact]
    public void A_destroyed_target_ends_its_tweens_and_a_failing_callback_only_itself()
    {
        using var host = new GameHost();
        var errors = new List<LogEntry>();
        // The event is shared by the whole process, so the handler is taken off again below. Both
        // uses of errors.Add make equal delegates, which is why that works.
        Log.Written += errors.Add;
        var (gone, stays) = (new Node(), new Node());
        var killed = 0;
        gone.ScaleTo(2, 1).OnKill(() => killed++);
        // One step loses its node half way, and the other must still reach 5 and let the sequence
        // end.
        var sequence = new Sequence().Append(gone.LocalMoveXTo(5, 1)).Join(stays.LocalMoveXTo(5, 1));
        // Throws at each update: one error per Step, two in all, while the scale still arrives at
        // 2.
        stays.ScaleTo(2, 1).OnUpdate(() => throw new InvalidOperationException("broken"));
        host.Step(0.5);
        Assert.Single(errors);

        gone.DestroyNow();
        host.Step(0.5);
        Log.Written -= errors.Add;

        Assert.Equal((1, true), (killed, sequence.IsOver));
        Assert.NotEqual(5, gone.LocalPosition.X);
        Assert.Equal((5, 2), (stays.LocalPosition.X, stays.LocalScale.X));
        Assert.Equal(2, errors.Count);
    }

    [Fact]
    public void What_can_t_be_moved_is_refused_at_once()
    {
        using var host = new GameHost();
        var text = "a";
        // A string can't be blended. The call itself has to throw and name the type, instead of
        // leaving the failure to a later frame.
        Assert.Contains("String", Assert.Throws<NotSupportedException>(() => Tween.To(() => text, value => text = value, "b", 1)).Message);
    }

    [Fact]
    public void Rotations_take_the_way_they_are_told()
    {
        using var host = new GameHost();
        // Gives the angle around Z after half of a linear turn from start, in whole degrees.
        float Halfway(float start, float end, RotateMode mode)
        {
            var node = new Node { LocalRotation = EulerAngles.ToRotation(new(0, 0, start)) };
            node.LocalRotateTo(new(0, 0, end), 1, mode).SetEase(TweenEase.Linear);
            host.Step(0.5);
            return MathF.Round(EulerAngles.Of(node.LocalRotation).Z);
        }

        // The short way from 170 to −170 crosses 180, which may be read as −180, hence the Abs.
        // FullTurns goes through the numbers and is at 0 half way.
        Assert.Equal(180, MathF.Abs(Halfway(170, -170, RotateMode.Shortest)));
        Assert.Equal(0, Halfway(170, -170, RotateMode.FullTurns));
        // The Add modes take the end as an amount to turn by: 20 + 90 is 110, and 10 + 180 is 190,
        // read as −170.
        Assert.Equal(110, Halfway(20, 180, RotateMode.AddInLocal));
        Assert.Equal(-170, Halfway(10, 360, RotateMode.AddInWorld));
    }

    [Fact]
    public void The_game_may_sleep_through_the_pauses_of_a_sequence()
    {
        using var host = new GameHost();
        // One round is 1.25 s: movement until 0.5, a pause until 1, the callback, and a pause
        // until 1.25.
        new Sequence().Append(new Node().LocalMoveXTo(4, 0.5f)).AppendPause(0.5f).Append(() => { }).AppendPause(0.25f).SetLoops(-1);
        host.Step(0);
        var rests = new List<double>();
        for (var i = 0; i < 6; i++)
        {
            // 0 means the next frame is needed now. At 0.5 the host may sleep 0.5 s until the
            // callback, at 1 another 0.25 s until the next round, and at 1.25 the movement begins
            // again.
            rests.Add(Math.Round(host.UntilNext(10), 3));
            host.Step(0.25);
        }
        Assert.Equal([0, 0, 0.5, 0.25, 0.25, 0], rests);

        // The endless sequence must end with its host: the next one has nothing to wait for and
        // gives back the 10 it was asked with.
        host.Dispose();
        using var next = new GameHost();
        Assert.Equal(10, next.UntilNext(10));
    }

    [Fact]
    public void What_moves_for_ever_waits_at_the_end_of_a_round_for_somebody_to_see_it()
    {
        using var host = new GameHost();
        Node tweened = new(), animated = new() { new Animator(new StateGraph().Add("nod", new Clip("nod", static (node, clip) => clip
            .Append(node.LocalMoveXTo(4, 0.5f)).Append(node.LocalMoveXTo(0, 0.5f)), isLooping: true))) };
        new Scene("Test").Add(animated);
        tweened.LocalMoveXTo(4, 0.7f).SetLoops(-1, LoopKind.BackAndForth);
        // Makes a step of its own, and is true when both nodes moved in it.
        bool IsMoving()
        {
            var before = (tweened.LocalPosition, animated.LocalPosition);
            host.Step(0.1);
            return before.Item1 != tweened.LocalPosition && before.Item2 != animated.LocalPosition;
        }

        // After 19 s without input both still move; 3 s later they must rest. They stop at the end
        // of a round, so both are at X 0 and not somewhere on the way, and the host has nothing to
        // wake up for.
        for (var i = 0; i < 190; i++) host.Step(0.1);
        Assert.True(IsMoving());
        for (var i = 0; i < 30; i++) host.Step(0.1);
        Assert.False(IsMoving());
        Assert.Equal((0f, 0f, 10d), (tweened.LocalPosition.X, animated.LocalPosition.X, host.UntilNext(10)));

        // A mere mouse movement is enough to set both going again.
        InputState.Current.Send(new InputEvent(InputEventKind.MouseMove));
        host.Step(0.1);
        Assert.True(IsMoving());
    }

    [Fact]
    public void Moving_many_nodes_allocates_nothing()
    {
        using var host = new GameHost();
        // Built outside the measured part, which then covers the 100 frames alone. The loops are
        // endless so that the tweens stay in use.
        foreach (var i in Enumerable.Range(0, 500))
            new Node(rect: new UiRect()).Rect!.MoveTo(new(i, i), 0.5f).SetLoops(-1, LoopKind.BackAndForth);

        Assert.Equal(0, TakenMemory.By(() =>
        {
            for (var i = 0; i < 100; i++) host.Step();
        }));
    }
}
