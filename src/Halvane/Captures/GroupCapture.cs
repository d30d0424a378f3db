using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Draws a part of the scene into a picture in each frame, for an effect to show through a presenter. How much is drawn is agreed anew each
/// time: the effect says how far its output reaches, the screen and other captures ask for parts of that, and the effect says what input
/// those parts need. Rectangles are in the space of the <see cref="Owner"/>.
/// </summary>
public abstract class GroupCapture : IDisposable
{
    const int Border = 2;

    /// <summary>How far before and behind the plane things are still drawn.</summary>
    const float Depth = 10_000;

    static readonly List<GroupCapture> active = [];

    readonly string kind;
    readonly RenderSurface surface;
    readonly CommandList commands;
    readonly Func<Rect> bounds;
    readonly Func<Rect, Rect>? requiredInput;
    bool refresh = true;
    Rect requestedOutput;

    /// <param name="kind">Begins names and messages.</param>
    /// <param name="bounds">How far the output reaches. <see cref="SourceBounds"/> is known by then.</param>
    /// <param name="requiredInput">The input that a part of the output is made from; without it, the same rectangle.</param>
    private protected GroupCapture(string kind, Func<Rect> bounds, Func<Rect, Rect>? requiredInput)
    {
        ArgumentNullException.ThrowIfNull(bounds);
        (this.kind, this.bounds, this.requiredInput) = (kind, bounds, requiredInput);
        (surface, commands) = (new($"{kind} surface", depth: 24), new($"{kind} composition"));
    }

    public abstract Node Owner { get; }

    /// <summary>Around what is captured.</summary>
    public Rect SourceBounds { get; set; }

    /// <summary>The part of the output that was last asked for.</summary>
    public Rect OutputRect { get; set; }

    /// <summary>Keeps the picture, once there is one, until <see cref="Refresh"/>.</summary>
    public bool Frozen { get; set; }

    /// <summary>Grows with each picture.</summary>
    public ulong Revision { get; set; }

    public bool IsReady { get; set; }
    public bool HasSnapshot => Frozen && IsReady && !refresh && surface.Texture is { IsCreated: true };

    /// <summary>In the plane that the capture draws in.</summary>
    public ImageFrame Frame => new(surface);

    private protected bool IsDisposed { get; private set; }

    // Measured anew in each frame.
    private protected Rect OutputBounds { get; private set; }
    private protected Rect InputBounds { get; private set; }
    private protected Vector2 PixelDensity { get; private set; }
    private protected bool HasFailed { get; private set; }

    /// <summary>The presenter is seen itself, and not only inside another capture.</summary>
    private protected bool IsPresented { get; set; }

    private protected bool IsWorking => !IsDisposed && !HasFailed;

    /// <summary>Has a frozen capture draw once more.</summary>
    public void Refresh() => refresh = true;

    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        active.Remove(this);
        if (active.Count == 0) GameHost.Current.Quitting.Remove(DisposeAll);
        Release();
        commands.Clear();
        surface.Dispose();
        IsReady = false;
        GC.SuppressFinalize(this);
    }

    /// <summary>The newest first. Happens by itself when the game ends.</summary>
    public static void DisposeAll()
    {
        while (active.Count > 0) active[^1].Dispose();
    }

    /// <summary>Lets go of all that the derived class holds.</summary>
    private protected abstract void Release();

    /// <summary>The last step of a constructor, when nothing can fail any more.</summary>
    private protected void Open()
    {
        if (active.Count == 0) GameHost.Current.Quitting.Add(DisposeAll);
        active.Add(this);
    }

    private protected virtual void BeginFrame() =>
        (requestedOutput, InputBounds, PixelDensity, HasFailed, IsPresented) = (default, default, default, false, true);

    /// <summary>Runs a step of a capture. An error ends that capture's frame, and no other's.</summary>
    private protected static void Guard<TCapture>(TCapture capture, Action<TCapture> step) where TCapture : GroupCapture
    {
        try
        {
            step(capture);
        }
        catch (Exception error)
        {
            capture.Fail(error);
        }
    }

    private protected virtual void Fail(Exception error) => (IsReady, HasFailed) = (false, true);

    private protected InvalidOperationException Problem(string what) => new($"{kind} '{Owner.Name}' {what}.");

    private protected Rect RequireBounds(Rect rect, string role) =>
        IsDisposed || ImageBounds.IsFinite(rect) ? rect : throw Problem($"returned non-finite {role} bounds");

    /// <summary>Asks the effect, unless nothing of it can be seen.</summary>
    private protected void ResolveOutput(bool isShown = true) => OutputBounds = isShown ? RequireBounds(bounds(), "output") : default;

    /// <summary>Somebody needs a part of the output, with so many pixels to a unit of the plane. False when it has no such part.</summary>
    private protected bool RequestOutput(Rect area, Vector2 density)
    {
        area = ImageBounds.Intersect(OutputBounds, area);
        if (ImageBounds.IsEmpty(area)) return false;
        (requestedOutput, PixelDensity) = (ImageBounds.Union(requestedOutput, area), Vector2.Max(PixelDensity, density));
        return true;
    }

    /// <summary>When all have asked. False when nothing is to be drawn.</summary>
    private protected bool ResolveInput()
    {
        if (HasSnapshot || ImageBounds.IsEmpty(requestedOutput)) return false;
        OutputRect = requestedOutput;
        InputBounds = RequireBounds(requiredInput?.Invoke(requestedOutput) ?? requestedOutput, "required input");
        return !IsDisposed && !ImageBounds.IsEmpty(InputBounds);
    }

    /// <summary>There is no picture in this frame.</summary>
    private protected void ReleaseTarget()
    {
        (refresh, IsReady) = (false, false);
        surface.Dispose();
    }

    /// <summary>Draws a rectangle of the plane with what <see cref="Record"/> gives.</summary>
    private protected void DrawSurface(Rect area, Vector2 gridOrigin)
    {
        (refresh, IsReady) = (false, false);
        surface.Ensure(new(area, PixelDensity, gridOrigin, Border));
        area = surface.Layout.Bounds;
        commands.Clear();
        surface.BeginPass(commands, Matrix4x4.CreateOrthographicOffCenter(area.XMin, area.XMax, area.YMin, area.YMax, -Depth, Depth));
        CanvasCaptureMaterialPool.Instance.BeginCapture();
        Record(commands);
        commands.DisableScissor();
        RenderSurface.Execute(commands);
        IsReady = true;
        Revision++;
    }

    private protected abstract void Record(CommandList commands);
}
