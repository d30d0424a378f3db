/*
 * Checks the order in which a GameHost runs one frame, and that a canvas has its size before any
 * frame. Hooks, posted work, a routine, an async method and the callbacks of a component write
 * their names into one static list, which is compared with the expected row after a single Step.
 * The canvas test makes no Step at all.
 */
using System.Collections;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.Loop;

public sealed class FrameOrderTests
{
    /// <summary>
    /// Static, since Recorder is given no reference to the test; it has to be cleared before each
    /// part that is compared.
    /// </summary>
    static readonly List<string> s_calls = [];

    sealed class Recorder : Component
    {
        protected override void OnAwake() => s_calls.Add("awake");
        protected override void OnEnabled() => s_calls.Add("enabled");
        protected override void OnStart() => s_calls.Add("start");
        protected override void OnFixedUpdate() => s_calls.Add("fixed");
        protected override void OnUpdate() => s_calls.Add("update");
        protected override void OnLateUpdate() => s_calls.Add("late");
        protected override void OnDisabled() => s_calls.Add("disabled");
        protected override void OnDestroyed() => s_calls.Add("destroyed");
    }

    [Fact]
    public void A_frame_runs_in_its_order()
    {
        s_calls.Clear();
        using var host = new GameHost();
        var loop = host.Loop;
        loop.Dispatch.Add(() => s_calls.Add("dispatch"));
        loop.Ticks.Add(() => s_calls.Add("tick"));
        loop.Tweens.Add(() => s_calls.Add("tween"));
        loop.CanvasPreRendering.Add(() => s_calls.Add("canvas soon"));
        loop.CanvasRendering.Add(() => s_calls.Add("canvas"));
        loop.Captures.Add(() => s_calls.Add("capture"));
        loop.FrameRendering.Add(() => s_calls.Add("render"));
        loop.CameraRendering.Add(() => s_calls.Add("camera"));
        loop.EndOfFrame.Add(() => s_calls.Add("end hook"));

        var node = new Node { new Recorder() };
        // Building a node wakes nothing: awake and enabled come while Add runs, and start waits
        // for the first frame.
        Assert.Empty(s_calls);
        new Scene("Test").Add(node);
        Assert.Equal(["awake", "enabled"], s_calls);
        s_calls.Clear();

        node.GetComponent<Recorder>()!.StartRoutine(Routine());
        // Runs up to its first await right here, yet what is posted after it still comes before
        // "next frame".
        _ = Waiting();
        host.Post(() => s_calls.Add("post"));
        // 0.05 s has room for two fixed updates, hence "fixed" twice in the row.
        host.Step(0.05);

        Assert.Equal(
        [
            "start", "fixed", "fixed", "dispatch", "tick", "post", "next frame", "routine", "update", "tween", "late",
            "canvas soon", "canvas", "capture", "render", "camera", "end of frame", "end hook", "disabled", "destroyed",
        ], s_calls);

        static IEnumerator Routine()
        {
            yield return null;
            s_calls.Add("routine");
        }

        async Task Waiting()
        {
            await Wait.NextFrame();
            s_calls.Add("next frame");
            // Takes effect at the end of the frame, so update and late still come for this node,
            // and disabled and destroyed are last.
            node.Destroy();
            await Wait.EndOfFrame();
            s_calls.Add("end of frame");
        }
    }

    [Fact]
    public void What_is_built_before_the_first_frame_has_the_size_of_the_window()
    {
        var platform = new HeadlessPlatform();
        // Set before the host is made, as the width is read without a Step.
        platform.Window.PixelSize = new(615, 1330);
        using var host = new GameHost(platform: platform);
        var canvas = new Node("Canvas") { new Canvas(), new CanvasScaler() };
        new Scene("Test").Add(canvas);
        Assert.Equal(615, canvas.Rect!.Rect.Width, 0.01f);
    }
}
