using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>
/// The framework's part of the frame: named phases that anything can subscribe to, in the order in which they stand here, and the time
/// step that they run with.
/// </summary>
public static class CoreLoop
{
    /// <summary>Once for each fixed step, before everything else of it.</summary>
    public static readonly Phase BeforeFixedUpdating = new();
    /// <summary>Once for each fixed step, before the components' own.</summary>
    public static readonly Phase FixedUpdating = new();
    public static readonly Phase BeforeUpdating = new();
    internal static readonly Phase BeforeMaintaining = new();
    /// <summary>Upkeep of pools, atlases and caches.</summary>
    public static readonly Phase Maintaining = new();
    /// <summary>The frame's work of components, before their own update.</summary>
    public static readonly Phase Updating = new();
    public static readonly Phase AfterUpdating = new();
    public static readonly Phase LateUpdating = new();
    /// <summary>The canvases are about to be rebuilt.</summary>
    public static readonly Phase CanvasPreRendering = new();
    /// <summary>Once a frame, before the first camera.</summary>
    public static readonly Phase PreRendering = new();
    /// <summary>Once for each camera.</summary>
    public static readonly Phase Rendering = new();

    /// <summary>Scaled seconds of the current step: a fixed step or a frame.</summary>
    public static float DeltaTime { get; private set; }
    public static float UnscaledDeltaTime { get; private set; }

    /// <summary>1 in the first frame.</summary>
    public static int Frame { get; private set; }

    /// <summary>Changes whenever a frame or a fixed step begins.</summary>
    internal static ulong SampleEpoch { get; private set; }

    static GameTime Time => GameHost.Current.Time;

    /// <summary>Hooks the phases of the frame into the loop. Doing it again leaves one hook of each.</summary>
    internal static void Install()
    {
        var stages = GameHost.Current.Loop.Stages;
        stages.RemoveAll(type => type.DeclaringType == typeof(Hooks));
        stages.Prepend(typeof(Stage.PreUpdate), new(typeof(Hooks.BeforeUpdate), OnBeforeUpdate));
        stages.Prepend(typeof(Stage.FixedUpdate), new(typeof(Hooks.BeforeFixed), OnBeforeFixed));
        stages.InsertBefore(typeof(Stage.FixedUpdate), typeof(Stage.FixedUpdate.Components), new(typeof(Hooks.Fixed), FixedUpdating.Tick));
        stages.InsertBefore(typeof(Stage.Update), typeof(Stage.Update.Scene), new(typeof(Hooks.Update), OnUpdate));
        stages.InsertAfter(typeof(Stage.Update), typeof(Stage.Update.Scene), new(typeof(Hooks.AfterUpdate), OnAfterUpdate));
        stages.InsertBefore(typeof(Stage.PreLateUpdate), typeof(Stage.PreLateUpdate.Components), new(typeof(Hooks.Late), OnLateUpdate));
        GameHost.Current.Loop.Stages = stages;
    }

    /// <summary>Hooks the phases of drawing to the loop's notices, once however often it is called.</summary>
    internal static void BindRendering()
    {
        var loop = GameHost.Current.Loop;
        Bind(loop.CanvasPreRendering, CanvasPreRendering.Tick);
        Bind(loop.FrameRendering, PreRendering.Tick);
        Bind(loop.CameraRendering, Rendering.Tick);

        static void Bind(Hook notice, Action tick)
        {
            notice.Remove(tick);
            notice.Add(tick);
        }
    }

    static void OnBeforeFixed()
    {
        SampleEpoch++;
        (DeltaTime, UnscaledDeltaTime) = (Time.FixedDelta, Time.UnscaledFixedDelta);
        BeforeFixedUpdating.Tick();
    }

    static void OnBeforeUpdate()
    {
        SampleEpoch++;
        SampleFrameTime();
        BeforeUpdating.Tick();
    }

    static void OnUpdate()
    {
        Frame++;
        BeforeMaintaining.Tick();
        Maintaining.Tick();
        Updating.Tick();
    }

    static void OnAfterUpdate()
    {
        SampleFrameTime();
        AfterUpdating.Tick();
    }

    static void OnLateUpdate()
    {
        SampleFrameTime();
        LateUpdating.Tick();
    }

    static void SampleFrameTime() => (DeltaTime, UnscaledDeltaTime) = (Time.Delta, Time.UnscaledDelta);

    /// <summary>The names of our entries in the frame loop.</summary>
    static class Hooks
    {
        internal static class BeforeFixed;
        internal static class Fixed;
        internal static class BeforeUpdate;
        internal static class Update;
        internal static class AfterUpdate;
        internal static class Late;
    }
}
