using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Loop;

/// <summary>
/// The order of a frame. Most work subscribes to one of the hooks; who needs a place of its own edits the tree of <see cref="Stages"/>.
/// </summary>
public sealed class FrameLoop
{
    LoopStage m_root;

    internal FrameLoop(GameHost host)
    {
        m_root = new(typeof(Stage.Frame), null,
            new(typeof(Stage.Input), host.PumpEvents),
            new(typeof(Stage.FixedUpdate), null,
                new LoopStage(typeof(Stage.FixedUpdate.Components), Lifecycle.FixedUpdate)) { RunsWhile = host.Time.NextFixedStep },
            new(typeof(Stage.PreUpdate)),
            new(typeof(Stage.Update), null,
                new LoopStage(typeof(Stage.Update.Scene), null,
                    new(typeof(Stage.Update.Dispatch), () =>
                    {
                        Dispatch.Run();
                        EventSystem.Current?.Process();
                    }),
                    new(typeof(Stage.Update.Ticks), Ticks.Run),
                    new(typeof(Stage.Update.Waits), host.ResumeWaits),
                    new(typeof(Stage.Update.Components), Lifecycle.Update),
                    new(typeof(Stage.Update.Tweens), Tweens.Run))),
            new(typeof(Stage.PreLateUpdate), null,
                new LoopStage(typeof(Stage.PreLateUpdate.Components), Lifecycle.LateUpdate)),
            new(typeof(Stage.Canvases), null,
                new(typeof(Stage.Canvases.PreRendering), CanvasPreRendering.Run),
                new(typeof(Stage.Canvases.Rendering), () =>
                {
                    UI.Canvases.Rebuild();
                    CanvasRendering.Run();
                }),
                new(typeof(Stage.Canvases.Captures), Captures.Run)),
            new(typeof(Stage.Rendering), host.Render),
            new(typeof(Stage.EndOfFrame), host.EndFrame));
    }

    /// <summary>A copy of the stages; setting an edited one changes the loop from the next frame on.</summary>
    public LoopStage Stages
    {
        get => m_root.Copy();
        set => m_root = value.Copy();
    }

    /// <summary>Pointers and keys go to their handlers.</summary>
    public Hook Dispatch { get; } = new();
    /// <summary>Services that want a call each frame.</summary>
    public Hook Ticks { get; } = new();
    public Hook Tweens { get; } = new();
    /// <summary>The canvases are about to be rebuilt: the last chance to change what they show.</summary>
    public Hook CanvasPreRendering { get; } = new();
    /// <summary>The canvases have been rebuilt: now texts and whatever else fits itself into the finished layout.</summary>
    public Hook CanvasRendering { get; } = new();
    public Hook Captures { get; } = new();
    /// <summary>Once a frame, before the first camera.</summary>
    public Hook FrameRendering { get; } = new();
    /// <summary>Before each camera draws.</summary>
    public Hook CameraRendering { get; } = new();
    public Hook EndOfFrame { get; } = new();

    internal void Run() => m_root.Run();
}
