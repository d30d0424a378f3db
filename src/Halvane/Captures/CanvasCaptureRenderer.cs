using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// A canvas renderer as captures see it: a copy of its mesh in the space of the root canvas, and its materials. All captures that hold a
/// renderer share one.
/// </summary>
sealed partial class CanvasCaptureRenderer
{
    static readonly Dictionary<CanvasRenderer, CanvasCaptureRenderer> shared = [];

    readonly Mesh drawMesh = new("Canvas capture geometry") { HideFlags = HideFlags.HiddenAndNotSaved };
    readonly List<Color32> colors = [];
    readonly List<RectMask> rectMasks = [];
    readonly CanvasGeometry.Revision geometryRevision;

    /// <summary>The engine's own graphics tell of each change of their vertices.</summary>
    readonly bool usesGraphicCallbacks;

    int references, drawRevision;
    bool meshDirty = true;

    // What the copy was made with.
    uint? lastGeometryRevision;
    Matrix4x4 lastTransform;
    Color? lastTint;

    /// <summary>How the vertices of a canvas renderer begin, whatever follows.</summary>
    struct VertexHead
    {
        public Vector3 Position;
        public Color32 Color;
    }

    CanvasCaptureRenderer(CanvasRenderer renderer, Graphic? graphic)
    {
        (Renderer, Graphic, geometryRevision) = (renderer, graphic, CanvasGeometry.GetRevision(renderer));
        (materials, pops) = (new(renderer, isPop: false), new(renderer, isPop: true));
        usesGraphicCallbacks = graphic?.GetType().Assembly == typeof(Graphic).Assembly;
        graphic?.VerticesDirty += Dirty;
    }

    public CanvasRenderer Renderer { get; }
    public Graphic? Graphic { get; }
    public bool HasContent => drawMesh.VertexCount > 0 && materials.Count > 0;

    /// <summary>In the space of the root canvas.</summary>
    public Rect Bounds { get; private set; }

    /// <summary>
    /// To be released with the same flag. A hold that suppresses keeps the renderer off the screen, from the first <see cref="Suppress"/>
    /// on.
    /// </summary>
    public static CanvasCaptureRenderer Acquire(CanvasRenderer renderer, Graphic? graphic, bool suppress)
    {
        var held = CollectionsMarshal.GetValueRefOrAddDefault(shared, renderer, out _) ??= new(renderer, graphic);
        held.references++;
        if (suppress) held.suppressors++;
        return held;
    }

    public void Release(bool suppress)
    {
        if (suppress && --suppressors == 0) Restore();
        if (--references > 0) return;
        shared.Remove(Renderer);
        Graphic?.VerticesDirty -= Dirty;
        materials.Release();
        pops.Release();
        drawMesh.Dispose();
    }

    /// <summary>Follows the renderer, also while masks hide it.</summary>
    public void Snapshot(in Matrix4x4 worldToCanvas)
    {
        if (Renderer.IsDestroyed)
        {
            drawMesh.Clear();
            return;
        }
        // A graphic that a callback changed after the canvas was rebuilt still has its old mesh, and will not tell again.
        if (Graphic is { IsActiveAndEnabled: true } && (Renderer.Cull || meshDirty)) CanvasGeometry.Rebuild(Graphic);
        var revision = geometryRevision.Value;
        var toCanvas = Renderer.Node.LocalToWorld * worldToCanvas;
        var isUntold = !usesGraphicCallbacks && revision is null;
        if (meshDirty || isUntold || revision != lastGeometryRevision || toCanvas != lastTransform)
        {
            (meshDirty, lastGeometryRevision) = (false, revision);
            CopyMesh(toCanvas);
        }
        materials.Read();
        pops.Read();
    }

    /// <summary>Adds the draws from before the renderer's children, or with pop those after them.</summary>
    /// <param name="batcher">Takes them.</param>
    /// <param name="root">Canvas groups from there upward, and masks above it, are left to the presenter.</param>
    /// <param name="pop">Which draws.</param>
    /// <param name="inheritedStencil">The bits of the stencil masks that are left out.</param>
    /// <param name="worldToCanvas">Into the space of the root canvas.</param>
    public void Record(CanvasCaptureBatcher batcher, Node root, bool pop, int inheritedStencil, in Matrix4x4 worldToCanvas)
    {
        // A callback has moved it since, or a capture on another canvas has drawn it.
        var toCanvas = Renderer.Node.LocalToWorld * worldToCanvas;
        if (toCanvas != lastTransform) CopyMesh(toCanvas);
        if (drawMesh.VertexCount == 0 || drawMesh.SubMeshCount == 0 || pop && !Renderer.HasPopInstruction) return;
        Tint(Renderer.Color.WithAlpha(Renderer.Color.A * AlphaBelow(root)));
        var clip = ResolveClipping(root, worldToCanvas, out var softness);
        var slots = pop ? pops : materials;
        // More materials than runs of triangles draw the last run again.
        for (var i = 0; i < slots.Count; i++)
            batcher.Add(drawMesh, drawRevision, Math.Min(i, drawMesh.SubMeshCount - 1), new(slots.Bind(i, inheritedStencil), Renderer.Texture, clip, softness));
    }

    /// <summary>Nothing above such a node has a say in how it is drawn.</summary>
    public static bool SortsForItself(Node node) => node.GetComponent<Canvas>() is { IsActiveAndEnabled: true, OverridesSorting: true };

    void Dirty() => meshDirty = true;

    void CopyMesh(in Matrix4x4 toCanvas)
    {
        lastTransform = toCanvas;
        drawMesh.CopyFrom(Renderer.Mesh);
        colors.Clear();
        (lastTint, Bounds) = (null, default);
        if (drawMesh.VertexCount == 0) return;

        var vertices = drawMesh.EditVertices(0, drawMesh.VertexCount);
        var (min, max) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
        for (var i = 0; i < drawMesh.VertexCount; i++)
        {
            ref var vertex = ref Head(vertices, i);
            vertex.Position = Vector3.Transform(vertex.Position, toCanvas);
            (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
            colors.Add(vertex.Color);
        }
        Bounds = Rect.FromMinMax(new(min.X, min.Y), new(max.X, max.Y));
    }

    void Tint(Color tint)
    {
        if (tint == lastTint) return;
        lastTint = tint;
        drawRevision++;
        var vertices = drawMesh.EditVertices(0, drawMesh.VertexCount);
        for (var i = 0; i < colors.Count; i++) Head(vertices, i).Color = (Color32)((Color)colors[i] * tint);
    }

    ref VertexHead Head(Span<byte> vertices, int index) =>
        ref MemoryMarshal.AsRef<VertexHead>(vertices[(index * drawMesh.Layout.Stride())..]);

    float AlphaBelow(Node root)
    {
        var alpha = 1f;
        for (var node = Renderer.Node; node is not null && node != root; node = node.Parent)
        {
            if (node.GetComponent<CanvasGroup>() is not { IsActiveAndEnabled: true } group) continue;
            alpha *= group.Alpha;
            if (group.IgnoresParentGroups) break;
        }
        return alpha;
    }

    /// <summary>Null when nothing up to the root cuts the renderer. The softness is that of the nearest mask.</summary>
    Rect? ResolveClipping(Node root, in Matrix4x4 worldToCanvas, out Vector2 softness)
    {
        Rect? clip = null;
        // Where masks leave nothing of a graphic, it is culled instead of clipped.
        var isMasked = Renderer.HasRectClipping || Renderer.Cull;
        rectMasks.Clear();
        // A text draws with renderers below it, but the mask beside it is for its children.
        var isBelowItsText = Graphic is null;
        for (var node = Renderer.Node; node is not null; node = node == root || SortsForItself(node) ? null : node.Parent)
        {
            if (node.GetComponent<ICanvasClipSource>()?.CanvasClipRect is { } own)
                Cut(ImageBounds.IsEmpty(own) ? default : ImageBounds.Transform(node.LocalToWorld * worldToCanvas, own));
            var isItsText = isBelowItsText && node.GetComponent<ICanvasClipSource>() is not null;
            if (isMasked && node != Renderer.Node && !isItsText && node.GetComponent<RectMask>() is { IsActiveAndEnabled: true } mask)
                rectMasks.Add(mask);
            isBelowItsText &= !isItsText;
        }
        softness = rectMasks is [var nearest, ..] ? new(nearest.Softness.X, nearest.Softness.Y) : default;
        if (rectMasks.Count > 0) Cut(Clipping.Combine(rectMasks, out _));
        return clip;

        void Cut(Rect rect) => clip = clip is { } before ? ImageBounds.Intersect(before, rect) : rect;
    }
}
