/*
 * Runs the frame of the world captures in steps, each finished for all captures before the next
 * begins. Collect and Prepare find the draws and their bounds, RequestVisible asks for what
 * cameras need, PropagateInput hands those needs to nested captures, and Render draws. A nested
 * capture appears in the outer one as its presenter, which Producer recognises. A capture that
 * fails or is disposed skips its remaining steps, while the others go on.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

// One turn of all world captures. Sizes are passed outward from the innermost, requests inward, and pictures outward again.
partial class WorldGroupCapture
{
    static readonly List<WorldGroupCapture> ordered = [];

    /// <summary>
    /// Set in Prepare and used until Record, so that measuring, requests and drawing agree on one
    /// plane within the frame.
    /// </summary>
    Matrix4x4 worldToPlane;

    int Depth
    {
        get
        {
            var depth = 0;
            for (var node = root.Parent; node is not null; node = node.Parent) depth++;
            return depth;
        }
    }

    /// <summary>Runs when the sources have given their meshes, before a camera draws.</summary>
    public static void RenderAll()
    {
        // Called from a callback.
        if (ordered.Count > 0) return;
        // A copy, because a capture disposed during the turn leaves the roots but must not disturb
        // these loops.
        ordered.AddRange(roots.Values);
        try
        {
            // Deepest first: a nested root has more ancestors than the one around it. Captures of
            // equal depth can't contain each other, so their order doesn't matter.
            ordered.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));
            foreach (var capture in ordered) capture.BeginFrame();
            foreach (var capture in ordered) capture.Step(static one => one.Collect());
            foreach (var capture in ordered) capture.Step(static one => one.Prepare());
            foreach (var capture in ordered) capture.Step(static one => one.RequestVisible());
            // Outermost first, since a capture must know its own input before it can ask nested
            // ones for parts of it.
            for (var i = ordered.Count - 1; i >= 0; i--) ordered[i].Step(static one => one.PropagateInput());
            foreach (var capture in ordered)
            {
                capture.Step(static one => one.Render());
                // Called after a failure too. It runs before the next capture renders, so an outer
                // one finds the nested presenter already updated.
                if (!capture.IsDisposed) Guard(capture, static one => one.completed());
            }
        }
        finally
        {
            ordered.Clear();
        }
    }

    private protected override void BeginFrame()
    {
        base.BeginFrame();
        if (root.IsDestroyed) Dispose();
    }

    void Step(Action<WorldGroupCapture> step)
    {
        if (IsWorking) Guard(this, step);
    }

    void Prepare()
    {
        worldToPlane = ImageBounds.Inverse(root.LocalToWorld);
        // Done for a frozen capture as well, and before any capture reaches RequestVisible, so
        // nested ones don't answer to cameras directly.
        foreach (var draw in draws) Producer(draw)?.IsPresented = false;
        if (!HasSnapshot)
        {
            SourceBounds = default;
            foreach (var draw in draws) SourceBounds = ImageBounds.Union(SourceBounds, Measure(draw));
        }
        ResolveOutput();
    }

    Rect Measure(WorldCaptureSource draw)
    {
        if (Producer(draw) is { } producer)
        {
            // Failure spreads outward: the error thrown here makes this capture fail too.
            if (producer.HasFailed) throw Problem("depends on an image that failed to prepare");
            return ImageBounds.IsEmpty(producer.OutputBounds)
                ? default
                : ImageBounds.Transform(producer.root.LocalToWorld * worldToPlane, producer.OutputBounds);
        }
        draw.Snapshot();
        return draw.HasContent ? draw.Bounds(worldToPlane) : default;
    }

    void RequestVisible()
    {
        if (!IsPresented || ImageBounds.IsEmpty(OutputBounds)) return;
        for (var i = 0; i < Camera.All.Count; i++)
        {
            var camera = Camera.All[i];
            if (!camera.Sees(root)) continue;
            // What is out of view may still throw its shadow into it.
            if (presenter.CastShadows) Request(OutputBounds, RasterProjection.UnclippedDensity(camera, root, OutputBounds));
            else if (RasterProjection.CameraRect(camera, root, OutputBounds, out var visible, out var density, out _))
                Request(visible, density);
        }
    }

    void Request(Rect area, Vector2 density) => RequestOutput(area, density * ResolutionScale);

    void PropagateInput()
    {
        if (!ResolveInput()) return;
        foreach (var draw in draws)
        {
            if (Producer(draw) is not { } producer) continue;
            var toPlane = ImageBounds.PlaneTransform(producer.root.LocalToWorld * worldToPlane);
            // Converts pixels per unit of this plane to the nested one. If the nested plane is
            // scaled by 2 and this density is 100, the nested capture needs 200, before its own
            // ResolutionScale.
            var density = new Vector2((toPlane.X.AsVector2() * PixelDensity).Length(), (toPlane.Y.AsVector2() * PixelDensity).Length());
            producer.Request(ImageBounds.Transform(ImageBounds.Inverse(toPlane), InputBounds), density);
        }
    }

    void Render()
    {
        if (HasSnapshot) return;
        if (ImageBounds.IsEmpty(InputBounds))
        {
            ReleaseTarget();
            return;
        }
        foreach (var draw in draws)
        {
            if (Producer(draw) is { HasFailed: true }) throw Problem("depends on an image that failed to render");
            // A presenter has just been given its picture.
            draw.Snapshot();
        }
        DrawSurface(InputBounds, gridOrigin: default);
    }

    private protected override void Record(CommandList commands)
    {
        foreach (var draw in draws) draw.Record(commands, worldToPlane);
    }
}
