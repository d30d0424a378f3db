/*
 * Checks the frame loop: the order of its phases, the time each step reports, subscriptions,
 * application clocks and posts to the main thread. Every test gets a started GameHost and moves it
 * on with Step, which makes the subscribed callbacks run. Callbacks note their names in s_calls,
 * whose order is then compared. Phases subscribed through On are static members of CoreLoop, so
 * Dispose unsubscribes them before it disposes the host.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Loop;

public sealed class CoreLoopTests : IDisposable
{
    /// <summary>
    /// Static so that the nested Recorder can write to it without a reference to the test; the
    /// constructor empties it because it outlives each test instance.
    /// </summary>
    static readonly List<string> s_calls = [];
    readonly GameHost m_host = new();
    readonly List<(Phase Phase, TickHandle Handle)> m_subscriptions = [];

    public CoreLoopTests()
    {
        s_calls.Clear();
        m_host.Start(HalvaneStart.Hooks);
    }

    public void Dispose()
    {
        foreach (var (phase, handle) in m_subscriptions)
        {
            // A foreach variable can't be passed by ref, so the handle is copied first.
            var subscribed = handle;
            phase.Remove(ref subscribed);
        }
        m_host.Dispose();
    }

    void On(Phase phase, Action callback) => m_subscriptions.Add((phase, phase.Add(callback)));

    sealed class Recorder : Component
    {
        protected override void OnFixedUpdate() => s_calls.Add("components' fixed step");
        protected override void OnUpdate() => s_calls.Add("components' update");
        protected override void OnLateUpdate() => s_calls.Add("components' late update");
    }

    [Fact]
    public void A_frame_ticks_each_phase_at_its_place()
    {
        // The constructor has already started these hooks. Starting them again must not double any
        // call in the expected list.
        m_host.Start(HalvaneStart.Hooks);
        new Scene("Test").Add(new Node { new Recorder() });
        m_host.Loop.Dispatch.Add(() => s_calls.Add("dispatch"));
        m_host.Loop.Tweens.Add(() => s_calls.Add("tweens"));
        m_host.Loop.CanvasRendering.Add(() => s_calls.Add("canvases rebuild"));
        On(CoreLoop.BeforeFixedUpdating, () => s_calls.Add("before fixed"));
        On(CoreLoop.FixedUpdating, () => s_calls.Add("fixed"));
        On(CoreLoop.BeforeUpdating, () => s_calls.Add("before updating"));
        On(CoreLoop.BeforeMaintaining, () => s_calls.Add("before maintaining"));
        On(CoreLoop.Maintaining, () => s_calls.Add("maintaining"));
        On(CoreLoop.Updating, () => s_calls.Add("updating"));
        On(CoreLoop.AfterUpdating, () => s_calls.Add("after updating"));
        On(CoreLoop.LateUpdating, () => s_calls.Add("late updating"));
        On(CoreLoop.CanvasPreRendering, () => s_calls.Add("canvas pre-rendering"));
        On(CoreLoop.PreRendering, () => s_calls.Add("pre-rendering"));
        On(CoreLoop.Rendering, () => s_calls.Add("rendering"));

        // With fixed steps of 0.02, a frame of 0.05 has room for two, so the fixed group appears
        // twice before the update phases.
        m_host.Step(0.05);

        Assert.Equal(
        [
            "before fixed", "fixed", "components' fixed step", "before fixed", "fixed", "components' fixed step",
            "before updating", "before maintaining", "maintaining", "updating",
            "dispatch", "components' update", "tweens", "after updating",
            "late updating", "components' late update",
            "canvas pre-rendering", "canvases rebuild", "pre-rendering", "rendering",
        ], s_calls);
    }

    [Fact]
    public void Each_step_has_its_own_time()
    {
        m_host.Time.Scale = 0.5f;
        var epoch = CoreLoop.SampleEpoch;
        var frame = CoreLoop.Frame;
        var steps = new List<(float, float)>();
        On(CoreLoop.FixedUpdating, () => steps.Add((CoreLoop.DeltaTime, CoreLoop.UnscaledDeltaTime)));
        On(CoreLoop.Updating, () => steps.Add((CoreLoop.DeltaTime, CoreLoop.UnscaledDeltaTime)));
        On(CoreLoop.BeforeMaintaining, () => Assert.Equal(frame + 1, CoreLoop.Frame));
        // At half speed 0.05 becomes 0.025 of scaled time, enough for one fixed step of 0.02,
        // which is 0.02 / 0.5 = 0.04 unscaled. The epoch rises by 2: once for that fixed step and
        // once for the update.
        m_host.Step(0.05);
        Assert.Equal([(0.02f, 0.04f), (0.025f, 0.05f)], steps);
        Assert.Equal(epoch + 2, CoreLoop.SampleEpoch);
    }

    [Fact]
    public void A_loop_that_lacks_a_stage_is_left_as_it_is()
    {
        var stages = m_host.Loop.Stages;
        // FindAll builds a new array without the stage, and Install must then throw and name what
        // is missing.
        stages.Children = Array.FindAll(stages.Children, stage => stage.Type != typeof(Stage.PreLateUpdate));
        m_host.Loop.Stages = stages;
        Assert.Contains("PreLateUpdate", Assert.Throws<InvalidOperationException>(CoreLoop.Install).Message);
    }

    [Fact]
    public void Toggling_keeps_one_subscription()
    {
        var phase = new Phase();
        TickHandle handle = default;
        var ticks = 0;
        // The first false has nothing to remove, the repeated true doesn't subscribe twice and the
        // repeated false does no harm. The last true leaves one subscription.
        foreach (var active in (bool[])[false, true, true, false, false, true]) phase.Toggle(ref handle, () => ticks++, active);
        phase.Tick();
        Assert.Equal((1, 1), (ticks, phase.Count));
        phase.Remove(ref handle);
        // Removing through a handle already used up is harmless and must not push the count below
        // zero.
        phase.Remove(ref handle);
        Assert.Equal(0, phase.Count);
    }

    [Fact]
    public void Clocks_of_the_application_are_asked_once_a_step_and_clamped()
    {
        var asked = 0;
        var answer = 0.5f;
        // Kept in a variable because defining the same name again returns the same source only for
        // the same delegate; another delegate under that name throws.
        Func<float> step = () =>
        {
            asked++;
            return answer;
        };
        var source = PlaybackTime.Define("test clock", step);
        Assert.Equal(source, PlaybackTime.Define("test clock", step));
        Assert.Equal("test clock", source.ToString());

        m_host.Step(0.5);
        // The answer of 0.5 is cut to MaxStep, and two reads within a step ask the callback once.
        Assert.Equal([PlaybackTime.MaxStep, PlaybackTime.MaxStep], [PlaybackTime.Delta(source), PlaybackTime.Delta(source)]);
        Assert.Equal(1, asked);
        answer = float.NaN;
        m_host.Step(0.5);
        // NaN becomes 0, so it can't spread into playback times. The built-in Scaled clock below
        // still reports the full 0.5.
        Assert.Equal(0, PlaybackTime.Delta(source));
        Assert.Equal([0.5f, 0], [PlaybackTime.Delta(PlaybackClock.Scaled), PlaybackTime.Delta(PlaybackClock.Manual)]);

        Assert.Throws<ArgumentException>("name", () => PlaybackTime.Define("test clock", () => 0));
        Assert.Throws<ArgumentException>("name", () => PlaybackTime.Define("Scaled", step));
        Assert.Throws<ArgumentOutOfRangeException>("source", () => PlaybackTime.Delta(default(PlaybackTimeSource)));
    }

    [Fact]
    public void Posts_reach_the_main_thread_later_and_in_order()
    {
        Assert.True(MainThread.IsCurrent);
        MainThread.Post(() => s_calls.Add($"first {MainThread.IsCurrent}"));
        var other = new Thread(() => MainThread.Post(() => s_calls.Add($"second {MainThread.IsCurrent}")));
        other.Start();
        // Joining makes sure the second post is queued before the list is checked; both callbacks
        // then wait for Step and run on the main thread.
        other.Join();
        Assert.Empty(s_calls);
        m_host.Step();
        Assert.Equal(["first True", "second True"], s_calls);
    }
}
