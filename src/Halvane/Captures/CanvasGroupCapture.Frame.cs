/*
 * Takes all captures through a frame in phases: collect, prepare, hide, request, propagate and
 * render. Preparing and rendering call themselves for producers, so that the order of the captures
 * list doesn't matter, and progress keeps a capture from being done twice. Preparing also fills
 * the prepared list, which the phases between walk forward or backward. Step puts most work
 * through Guard and passes over captures that no longer work.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

// One frame of all canvas captures. Sizes are passed from producers to their consumers, requests back, and pictures forward again. Any
// callback may dispose any capture, which empties its draws: they are walked by index.
partial class CanvasGroupCapture
{
    const int StencilBits = 8;

    /// <summary>
    /// A copy of the captures, so that a callback which adds or removes some doesn't disturb the
    /// loops. While it is filled, a frame is running.
    /// </summary>
    static readonly List<CanvasGroupCapture> ordered = [];

    /// <summary>Each after its producers.</summary>
    static readonly List<CanvasGroupCapture> prepared = [];

    Progress progress;

    /// <summary>Where the presenter shows, in the source's space.</summary>
    Rect visualBounds;

    /// <summary>
    /// Set by the last request that was accepted, and read when the surface is drawn.
    /// </summary>
    Vector2 gridOrigin;
    /// <summary>
    /// Worked out in Prepare and kept for the rest of the frame, so that all later phases agree on
    /// positions.
    /// </summary>
    Matrix4x4 worldToCanvas, sourceToCanvas, canvasToSource;

    enum Progress { Collected, Preparing, Prepared, Completed }

    /// <summary>Runs after the canvases were rebuilt and before they are drawn.</summary>
    public static void RenderAll()
    {
        // Called from a callback.
        if (ordered.Count > 0) return;
        ordered.AddRange(captures);
        try
        {
            foreach (var capture in ordered) capture.BeginFrame();
            foreach (var capture in ordered) capture.Step(static one => one.CollectFrame());
            foreach (var capture in ordered) capture.PrepareCapture();
            // Has to be finished for all captures before the next phase, which reads IsPresented.
            foreach (var capture in prepared) capture.Step(static one => one.HideProducers());
            foreach (var capture in prepared) capture.Step(static one => one.RequestVisible());
            // Backward, so that a capture has the requests of all its consumers before it asks its
            // own producers. If B shows A, the list is A, B: B asks A first, and then A resolves
            // its input.
            for (var i = prepared.Count - 1; i >= 0; i--) prepared[i].Step(static one => one.PropagateInput());
            foreach (var capture in ordered) capture.RenderCapture();
        }
        finally
        {
            // Must happen after an exception too, since a list left filled would make each later
            // call return at once.
            ordered.Clear();
            prepared.Clear();
        }
    }

    private protected override void BeginFrame()
    {
        base.BeginFrame();
        progress = Progress.Collected;
        if (!presenter.IsDestroyed && !source.IsDestroyed) return;
        Dispose();
        // Logged and not thrown, because this phase doesn't go through Guard and would end the
        // frame for all the other captures.
        Log.Exception(new InvalidOperationException("A Canvas group capture must be disposed before its presenter is destroyed."));
    }

    /// <summary>Whether the capture still works afterwards.</summary>
    bool Step(Action<CanvasGroupCapture> step)
    {
        if (IsWorking) Guard(this, step);
        // Asked again, as the step itself may have failed or disposed of the capture.
        return IsWorking;
    }

    bool PrepareCapture() => Step(static capture =>
    {
        // Preparing on entry means that the capture was reached again through its own producers.
        if (capture.progress == Progress.Preparing) throw capture.Problem("has a cyclic image dependency");
        if (capture.progress == Progress.Collected) capture.Prepare();
    });

    void Prepare()
    {
        progress = Progress.Preparing;
        var canvas = Canvas;
        worldToCanvas = canvas is null ? Matrix4x4.Identity : ImageBounds.Inverse(canvas.Node.LocalToWorld);
        // Products apply from left to right: from the source to the world, then to the canvas,
        // then flattened to its plane.
        sourceToCanvas = canvas is null ? Matrix4x4.Identity : ImageBounds.PlaneTransform(source.LocalToWorld * worldToCanvas);
        canvasToSource = ImageBounds.Inverse(sourceToCanvas);

        var content = default(Rect);
        for (var i = 0; i < draws.Count; i++) content = ImageBounds.Union(content, Measure(draws[i]));
        if (!IsWorking) return;
        // A frozen capture keeps the bounds that belong to its snapshot.
        if (!HasSnapshot) SourceBounds = content;
        ResolveOutput(isShown: canvas is not null);
        if (IsDisposed) return;
        visualBounds = RequireBounds(presentationBounds?.Invoke(OutputBounds) ?? OutputBounds, "presentation");
        progress = Progress.Prepared;
        // Measure has prepared the producers by now, so they stand earlier in the list. A capture
        // that fails before this line is never in it and requests nothing.
        prepared.Add(this);
    }

    Rect Measure(Draw draw)
    {
        if (Producer(draw) is { } producer)
        {
            // A frozen consumer puts up with a failed producer, because it won't draw it.
            if (!producer.PrepareCapture() && !HasSnapshot) throw Problem("depends on an image that failed to prepare");
            return ImageBounds.IsEmpty(producer.visualBounds)
                ? default
                : ImageBounds.Transform(producer.sourceToCanvas * canvasToSource, producer.visualBounds);
        }
        // The second turn uses the same mesh as the first, so it would add nothing to the bounds.
        if (draw.Pop || HasSnapshot) return default;
        draw.Renderer.Snapshot(worldToCanvas);
        return draw.Renderer.HasContent ? ImageBounds.Transform(canvasToSource, draw.Renderer.Bounds) : default;
    }

    void HideProducers()
    {
        // Such a capture takes its renderers without suppressing them, so the producers among them
        // stay on the screen too.
        if (beforeSource) return;
        foreach (var draw in draws) Producer(draw)?.IsPresented = false;
    }

    /// <summary>Asks for what the screen shows of the presenter, on the screen's own pixels.</summary>
    void RequestVisible()
    {
        if (!IsPresented || Canvas is not { } canvas || ImageBounds.IsEmpty(visualBounds)) return;
        var shown = ImageBounds.Transform(sourceToCanvas, visualBounds);
        if (canvas.Mode == CanvasMode.World)
        {
            var camera = canvas.WorldCamera ?? Camera.All.FirstOrDefault(static one => !one.IsOverlay)
                ?? throw new InvalidOperationException(
                    $"Canvas group '{presenter.Node.Name}' needs a rendering camera to determine its surface resolution.");
            if (RasterProjection.CameraRect(camera, canvas.Node, shown, out var visible, out var density, out var origin))
                Request(visible, density, origin);
            return;
        }
        var pixels = canvas.PixelRect;
        var screen = Rect.FromMinMax(ToCanvas(pixels.Position), ToCanvas(pixels.Position + pixels.Size));
        // The density is in pixels for each unit of the canvas, by axis: 1920 pixels across 960
        // units give 2.
        Request(ImageBounds.Intersect(shown, screen), pixels.Size / screen.Size, screen.Position);

        Vector2 ToCanvas(Vector2 pixel) => Vector3.Transform(UiScreen.ToWorld(pixel), worldToCanvas).AsVector2();
    }

    /// <summary>All in the plane of the canvas.</summary>
    void Request(Rect area, Vector2 density, Vector2 origin)
    {
        // The area arrives in the plane of the canvas, so that consumers needn't know the
        // producer's own space. An empty one is dropped.
        if (!ImageBounds.IsEmpty(area) && RequestOutput(ImageBounds.Transform(canvasToSource, area), density)) gridOrigin = origin;
    }

    void PropagateInput()
    {
        // Without input there is nothing to ask of producers.
        if (!ResolveInput()) return;
        var area = ImageBounds.Transform(sourceToCanvas, InputBounds);
        foreach (var draw in draws) Producer(draw)?.Request(area, PixelDensity, gridOrigin);
    }

    /// <summary>Captures that wait for each other have failed by now, and a frozen one waits for none.</summary>
    bool RenderCapture()
    {
        if (progress == Progress.Completed) return IsWorking;
        // Set before rendering, so that a capture which a consumer has already rendered is passed
        // over when the loop in RenderAll comes to it.
        progress = Progress.Completed;
        Step(static capture => capture.Render());
        CompleteCapture();
        return IsWorking;
    }

    void Render()
    {
        if (HasSnapshot) return;
        Rect = default;
        var hasContent = false;
        // With empty input the loop doesn't run, hasContent stays false and the target is released
        // below.
        for (var i = 0; i < draws.Count && !ImageBounds.IsEmpty(InputBounds); i++)
        {
            var draw = draws[i];
            // Producers are rendered here, before this capture draws its surface. Their presenters
            // are copied only now; the other renderers were copied in Measure.
            if (Producer(draw) is { } producer)
            {
                if (!producer.RenderCapture()) throw Problem("depends on an image that failed to render");
                if (IsDisposed) return;
                // Its presenter has just been given the picture.
                draw.Renderer.Snapshot(worldToCanvas);
            }
            hasContent |= draw.Renderer.HasContent;
        }
        if (!hasContent || Canvas is null)
        {
            ReleaseTarget();
            return;
        }
        LocalToPlane = sourceToCanvas;
        DrawSurface(ImageBounds.Transform(sourceToCanvas, InputBounds), gridOrigin);
        Rect = ImageBounds.Transform(canvasToSource, Layout.Bounds);
    }

    private protected override void Record(CommandList commands)
    {
        var depth = Clipping.StencilDepth(boundary);
        // When a chain takes only the children, the source's own renderer isn't drawn, so a mask
        // on it counts as one outside the picture.
        if (!beforeSource && roots[rootKey][0].scope == CaptureScope.Children && boundary.GetComponent<StencilMask>() is { IsMasking: true })
            depth++;
        batches.Begin();
        // One low bit for each mask outside: depth 0 gives 0, depth 2 gives 3, and depth 8 or more
        // gives 255.
        foreach (var (renderer, pop) in draws)
            renderer.Record(batches, boundary, pop, (1 << Math.Min(depth, StencilBits)) - 1, worldToCanvas);
        batches.Record(commands);
    }

    void CompleteCapture()
    {
        if (!IsDisposed) Guard(this, static capture => capture.completed());
        // The callback just called may have disposed of the capture.
        if (IsDisposed) return;
        if (HasFailed && !presenter.IsDestroyed)
        {
            // Nothing is shown of a failure, but only for this frame.
            CanvasGeometry.Clear(presenter.CanvasRenderer);
            presenter.SetVerticesDirty();
        }
        // Its holds were taken without the suppress flag, so Release would not put the materials
        // back on their account.
        if (beforeSource) return;
        foreach (var held in renderers.Values) held.Suppress();
    }
}
