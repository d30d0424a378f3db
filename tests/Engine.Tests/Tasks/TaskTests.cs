/*
 * Checks how tasks, timers and routines are driven by the frames of the game host. A test starts
 * work that notes words in m_said, moves time on with m_host.Step, given seconds where they
 * matter, and compares what was said and in what order. After ties a word to the end of a task.
 * Waits can follow game time, unscaled time, frames or a condition, and background work comes back
 * to the main thread.
 */
using System.Collections;
using R3;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Testing;

namespace Zarnock.Engine.Tests.Tasks;

public sealed class TaskTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly List<string> m_said = [];

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Game_time_stands_still_while_other_clocks_go_on()
    {
        m_host.Time.Scale = 0;
        After(Wait.Seconds(1).AsTask(), "game");
        After(Wait.UnscaledSeconds(1).AsTask(), "unscaled");
        // The timeout is measured by the game clock, so it too stands still while the scale is 0.
        After(new TaskCompletionSource().Task.WaitAsync(TimeSpan.FromSeconds(2), m_host.Time.GameClock).WasLate(), "too late");
        using var timer = Observable.Timer(TimeSpan.FromSeconds(1.5)).Subscribe(_ => m_said.Add("timer"));

        m_host.Step(0.9);
        Assert.Empty(m_said);
        m_host.Step(0.1);
        // A whole second has passed, but none of it in game time, so only the unscaled wait is
        // over.
        Assert.Equal(["unscaled"], m_said);
        m_host.Time.Scale = 2;
        // At double scale this is 0.8 seconds of game time, less than any of the waits. The next
        // steps reach 1.2, 1.6 and 2.0, and each ends one: at 1, 1.5 and 2.
        m_host.Step(0.4);
        Assert.Equal(["unscaled"], m_said);
        m_host.Step(0.2);
        m_host.Step(0.2);
        m_host.Step(0.2);
        Assert.Equal(["unscaled", "game", "timer", "too late"], m_said);
    }

    [Fact]
    public void A_cancelled_wait_ends_and_leaves_the_others()
    {
        using var cancel = new CancellationTokenSource();
        var ready = false;
        After(Wait.Until(() => ready, cancel.Token).AsTask().WasCancelled(), "cancelled");
        After(Wait.Until(() => ready).AsTask(), "ready");
        m_host.Step();
        cancel.Cancel();
        m_host.Step();
        Assert.Equal(["cancelled"], m_said);
        ready = true;
        m_host.Step();
        Assert.Equal(["cancelled", "ready"], m_said);
        // A token that is already cancelled gives a cancelled wait at once, without a frame.
        Assert.True(Wait.NextFrame(cancel.Token).IsCanceled);
    }

    [Fact]
    public void The_game_sleeps_until_the_next_wait_is_over()
    {
        double Sleep(ValueTask wait)
        {
            var task = wait.AsTask();
            // Asked while the wait is pending: the time until something is due, at most the 10
            // passed in. Rounding takes away what floating-point sums leave over.
            var sleep = Math.Round(m_host.UntilNext(10), 3);
            while (!task.IsCompleted) m_host.Step();
            return sleep;
        }

        m_host.Step();
        var end = m_host.Time.Now + 0.1;
        // A condition has no known time, so it doesn't shorten the sleep and the limit of 10 comes
        // back. Waits for a frame or its end allow no sleep at all.
        Assert.Equal([0, 0, 0.5, 10], [Sleep(Wait.NextFrame()), Sleep(Wait.EndOfFrame()), Sleep(Wait.Seconds(0.5)), Sleep(Wait.Until(() => m_host.Time.Now > end))]);
    }

    [Fact]
    public void The_game_leaps_over_what_it_has_slept_through_and_not_over_a_stall()
    {
        m_host.Time.MaximumDelta = 0.25f;
        // Two seconds that nobody announced count as a stall and are cut to the maximum of 0.25.
        m_host.Step(2);
        var stall = m_host.Time.Delta;
        // Tells the clock that the coming second was slept on purpose, so the same maximum must
        // not cut it.
        m_host.Time.Slept = 1;
        m_host.Step(1);
        Assert.Equal((0.25f, 1f), (stall, m_host.Time.Delta));
    }

    [Fact]
    public void Completing_a_source_resumes_its_waiters_at_once()
    {
        var source = new TaskCompletionSource();
        After(source.Task, "first");
        After(Task.WhenAll(source.Task, Task.CompletedTask), "all");
        source.SetResult();
        // No step is made: the waiters run inside SetResult, in the order in which they began to
        // wait.
        Assert.Equal(["first", "all"], m_said);
    }

    [Fact]
    public void Background_work_is_done_before_the_next_frame_and_resumes_on_the_main_thread()
    {
        var threads = new List<bool>();
        Work().Forget();
        // A single step is enough for both rounds: it waits for the background work, resumes the
        // method and then waits for the work that this starts.
        m_host.Step();
        Assert.Equal([false, true, false, true], threads);

        async Task Work()
        {
            for (var i = 0; i < 2; i++)
            {
                await Background.Run(() =>
                {
                    Thread.Sleep(5);
                    // The list needs no lock, as each await lets the two threads write only in
                    // turn.
                    threads.Add(m_host.IsMainThread);
                });
                threads.Add(m_host.IsMainThread);
            }
        }
    }

    [Fact]
    public void Errors_nobody_waits_for_are_logged()
    {
        var errors = new List<string>();
        Log.Written += Add;
        Fail().Forget();
        m_host.Post(() => throw new FormatException("posted"));
        m_host.Step();
        m_host.Step();
        Log.Written -= Add;
        // The posted action runs in the first step. The forgotten task waits for a frame before it
        // throws, so its error comes second.
        Assert.Equal(["FormatException: posted", "FormatException: forgotten"], errors);

        void Add(LogEntry e) => errors.Add(e.Message);

        static async Task Fail()
        {
            await Wait.NextFrame();
            throw new FormatException("forgotten");
        }
    }

    sealed class Owner : Component;

    [Fact]
    public void A_routine_begins_at_once_and_ends_when_stopped_or_with_its_node()
    {
        var owner = new Owner();
        new Scene("Test").Add(new Node { owner });
        m_host.Step();

        var outer = owner.StartRoutine(Outer());
        // The routine runs up to its first yield inside StartRoutine, before any step.
        Assert.Equal(["begin"], m_said);
        m_host.Step(0.5);
        // The null yield is over after one frame, and the inner routine begins in that same step.
        // Its float is a wait of 1.1 seconds, which 0.6 doesn't fill but 1.2 does.
        Assert.Equal(["begin", "inner"], m_said);
        m_host.Step(0.6);
        Assert.Equal(["begin", "inner"], m_said);
        m_host.Step(0.6);
        Assert.Equal(["begin", "inner", "end"], m_said);
        Assert.True(outer.IsDone);

        var stopped = owner.StartRoutine(Outer());
        stopped.Stop();
        owner.StartRoutine(Outer());
        // Ends the second routine, and switching the node on again doesn't revive it. The first
        // was ended by Stop, so the step below must find nothing to resume.
        owner.Node.ActiveSelf = false;
        owner.Node.ActiveSelf = true;
        m_said.Clear();
        m_host.Step();
        Assert.Empty(m_said);

        IEnumerator Outer()
        {
            m_said.Add("begin");
            yield return null;
            yield return owner.StartRoutine(Inner());
            m_said.Add("end");
        }

        IEnumerator Inner()
        {
            m_said.Add("inner");
            yield return 1.1f;
        }
    }

    [Fact]
    public void Quitting_waits_for_what_is_being_written()
    {
        m_host.PauseChanged.Add(paused => m_said.Add($"pause {paused}"));
        m_host.Quitting.Add(() =>
        {
            m_said.Add("quitting");
            // Hands over a task that is still running; the host must keep making frames until it
            // is done, because the task itself waits for frames and background work.
            m_host.FinishBeforeQuit(Save());
        });
        m_host.Loop.Ticks.Add(m_host.Quit);
        m_host.Run();
        // Pausing comes before quitting, and Run returns only after the second write.
        Assert.Equal(["pause True", "quitting", "first", "second"], m_said);

        async Task Save()
        {
            await Wait.EndOfFrame();
            await Background.Run(() => m_said.Add("first"));
            await Wait.NextFrame();
            await Background.Run(() => m_said.Add("second"));
        }
    }

    sealed class Still : Component;

    /// <summary>
    /// Changes its place every frame, so the root and the 2000 nodes below it have something to do.
    /// </summary>
    sealed class Moving : Component
    {
        protected override void OnUpdate() => Node.LocalPosition += System.Numerics.Vector3.One;
    }

    [Fact]
    public void A_frame_allocates_nothing()
    {
        var root = new Node { new Moving() };
        for (var i = 0; i < 2000; i++) root.Add(new Node { new Still() });
        new Scene("Test").Add(root);
        Loop().Forget();
        root.GetComponent<Moving>()!.StartRoutine(Routine());
        using var everyFrame = Observable.EveryUpdate().Subscribe(_ => { });

        // Everything is set up before the measuring, so only the 100 frames count: an update, an
        // async loop, a routine and an observable, none of which may take memory.
        Assert.Equal(0, TakenMemory.By(() =>
        {
            for (var i = 0; i < 100; i++) m_host.Step();
        }));

        async Task Loop()
        {
            while (!root.IsDestroyed)
            {
                // The token ends the loop if the root is destroyed while it waits.
                await Wait.NextFrame(root.DestroyToken);
                await Wait.EndOfFrame();
            }
        }

        static IEnumerator Routine()
        {
            while (true) yield return null;
        }
    }

    /// <summary>
    /// Runs up to the await before it returns, so words for the same moment come in the order of
    /// the calls. A task that fails would never say its word, so tests turn an expected
    /// cancellation or timeout into success first.
    /// </summary>
    async void After(Task task, string word)
    {
        await task;
        m_said.Add(word);
    }
}

static class Late
{
    /// <summary>
    /// Ends well only if the task fails with a timeout; one that simply succeeds makes the
    /// assertion throw.
    /// </summary>
    public static async Task WasLate(this Task task) => await Assert.ThrowsAsync<TimeoutException>(() => task);
}
