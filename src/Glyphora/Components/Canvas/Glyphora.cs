using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// A text on a canvas. Its mesh is drawn by renderers on nodes of their own below it: one for each segment, so mostly a single one. They are kept
/// from text to text.
/// </summary>
public sealed partial class Glyphora : GlyphoraBase
{
    const string RenderRootName = "-_GYRoot_-";
    const string RendererName = "-_GYSM_-";

    /// <summary>Renderers copy what they are given, so all texts build their meshes here.</summary>
    static readonly Mesh scratchMesh = new("Text") { HideFlags = HideFlags.HiddenAndNotSaved };

    readonly List<SubMeshRenderer> subMeshRenderers = [];
    Node? renderRoot;
    CanvasGroup? renderGroup;
    CanvasMode lastCanvasMode;
    ContentRepeat nextRepeat, presentedRepeat;

    // Both are looked up when the next mesh is shown.
    int stencilDepth;
    StencilMask? mask;
    bool areMasksDirty = true;

    /// <summary>The text is shown or hidden.</summary>
    public event Action? VisibilityChanged;

    /// <summary>The copies that are shown are others.</summary>
    public event Action? PresentedRepeatChanged;

    public override ContentRepeat PresentedRepeat => presentedRepeat;

    /// <summary>The copies of the mesh that is being made.</summary>
    internal ContentRepeat NextRepeat => nextRepeat;

    /// <summary>What draws the text, in order. Some may have nothing to draw.</summary>
    public IEnumerable<CanvasRenderer> CanvasRenderers => subMeshRenderers.Where(one => one.IsAlive).Select(one => one.Renderer);

    /// <summary>The node under which the text is drawn: what is put there fades and moves with it.</summary>
    public UiRect RenderRoot
    {
        get
        {
            if (Exists(renderRoot)) return renderRoot.Rect!;
            renderRoot = CreateHiddenNode(RenderRootName, Exists(clipRoot) ? clipRoot : Node);
            renderRoot.MoveFirst();
            renderRoot.Rect!.AnchoredPosition = WindowLocalOffset;
            renderGroup = null;
            SyncRenderGroup();
            return renderRoot.Rect!;
        }
    }

    /// <summary>Shows copies of the text in its next mesh. Who wants to see them in every mesh says so before each.</summary>
    public void PresentCopies(in ContentRepeat copies) => nextRepeat = copies;

    public override void SetLayoutDirty()
    {
        isPreferredWidthStale = true;
        base.SetLayoutDirty();
    }

    public override void SetMaterialDirty()
    {
        areMasksDirty = true;
        SetAppearanceDirty();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SyncRenderGroup();
        RefreshClip();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        StopClipping();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The component may go alone.
        renderRoot?.Destroy();
        clipRoot?.Destroy();
        stampRoot?.Destroy();
    }

    protected override void OnCanvasHierarchyChanged()
    {
        base.OnCanvasHierarchyChanged();
        if (Canvas?.RootCanvas is not { } root || root.Mode == lastCanvasMode) return;
        lastCanvasMode = root.Mode;
        SetDirty(GlyphoraDirty.Positions);
    }

    protected override void OnChildrenChanged()
    {
        if (isStampSplit && Exists(stampRoot) && stampRoot.SiblingIndex != 0) stampRoot.MoveFirst();
    }

    protected override void OnRendererColorChanged()
    {
        foreach (var one in subMeshRenderers)
            if (one.IsAlive) one.Renderer.Color = CanvasRenderer.Color;
    }

    private protected override void OnSetDirty(GlyphoraDirty flags)
    {
        if ((flags & NewLines) != 0) SetLayoutDirty();
    }

    internal override void PrepareForParallel()
    {
        nextRepeat = default;
        base.PrepareForParallel();
    }

    private protected override void UpdateRendering()
    {
        var segments = MeshGenerator!.CollectRenderData();
        if (segments.Count == 0)
        {
            ClearAllRenderers();
            return;
        }
        // Before anything is touched: an error leaves what is shown as it is.
        foreach (var segment in segments)
            if (segment.vertexCount > 0) SurfaceMaterialPool.ValidateUse(MaterialOf(segment), segment.blend);
        SyncPivots();
        FindMasks();

        var isMasking = mask is { IsMasking: true };
        GlyphoraRenderData? stampSource = null;
        var drawing = new Drawing(this, isShown: !isMasking || mask!.ShowsGraphic, nextRepeat);
        foreach (var segment in segments)
        {
            if (segment.vertexCount > CanvasMeshPacker.MaxVertices && segment.triangleCount > 0)
            {
                foreach (var slice in CanvasMeshPacker.Collect(segment))
                {
                    CanvasMeshPacker.Build(scratchMesh, segment, slice);
                    drawing.Add(segment);
                }
            }
            else
            {
                CanvasMeshPacker.Build(scratchMesh, segment);
                drawing.Add(segment);
            }
            if (isMasking && segment is { materialOverride: null, paintTexture: null, vertexCount: > 0 }) stampSource ??= segment;
        }
        for (var i = drawing.Count; i < subMeshRenderers.Count; i++) subMeshRenderers[i].Clear();
        meshBounds = drawing.Bounds;

        if (stampSource is { } source) BuildMaskStamp(source, nextRepeat);
        else ClearMaskStamp();
        if (nextRepeat != PresentedRepeat)
        {
            presentedRepeat = nextRepeat;
            PresentedRepeatChanged?.Invoke();
        }
        lacksMesh = false;
        RefreshCull();
        ApplyEffectiveCull();
        if (isClippedAway) NoteAway();
    }

    private protected override void ClearAllRenderers()
    {
        foreach (var one in subMeshRenderers) one.Clear();
        meshBounds = null;
        RefreshCull();
        ClearMaskStamp();
    }

    private protected override void ApplyVisibility()
    {
        ApplyEffectiveCull();
        SyncRenderGroup();
        VisibilityChanged?.Invoke();
    }

    private protected override void ApplyAlpha() => SyncRenderGroup();

    private protected override Camera? ResolveEventCamera(PointerEventData eventData) => Canvas?.EventCamera;

    /// <summary>Fades the text, with all that was put into it, through a canvas group.</summary>
    void SyncRenderGroup()
    {
        var alpha = IsVisible ? Math.Clamp(Color.A, 0, 1) : 0;
        if (!Exists(renderGroup))
        {
            if (alpha >= 1 || !Exists(renderRoot)) return;
            renderGroup = renderRoot.AddComponent<CanvasGroup>();
        }
        renderGroup.Alpha = alpha;
        renderGroup.BlocksRaycasts = renderGroup.IsInteractable = IsVisible;
    }

    static Material MaterialOf(in GlyphoraRenderData segment) => segment.materialOverride ?? HalvaneMaterials.Ui(segment.surfaceTier);

    void FindMasks()
    {
        if (!areMasksDirty) return;
        areMasksDirty = false;
        stencilDepth = IsMaskable ? Clipping.StencilDepth(Node) : 0;
        mask = Node.GetComponent<StencilMask>();
    }

    /// <summary>Everything below has its origin where the text has it.</summary>
    void SyncPivots()
    {
        if (!Exists(renderRoot) || renderRoot.Rect!.Pivot == Rect.Pivot) return;
        foreach (var root in (ReadOnlySpan<Node?>)[renderRoot, clipRoot, stampRoot])
        {
            if (!Exists(root)) continue;
            root.Rect!.Pivot = Rect.Pivot;
            foreach (var child in root.Children)
                if (child.HideFlags == HideFlags.HiddenAndNotSaved && child.Rect is { } rect) rect.Pivot = Rect.Pivot;
        }
    }

    /// <summary>A node that lies exactly over the text.</summary>
    internal Node CreateHiddenNode(string name, Node parent)
    {
        var rect = UiRect.Fill();
        rect.Pivot = Rect.Pivot;
        var node = new Node(name, rect: rect) { HideFlags = HideFlags.HiddenAndNotSaved };
        parent.Add(node);
        return node;
    }

    SubMeshRenderer CreateRenderer(string name, Node parent)
    {
        var node = CreateHiddenNode(name, parent);
        var renderer = node.AddComponent<CanvasRenderer>();
        renderer.Color = CanvasRenderer.Color;
        renderer.ClipSoftness = clipSoftness;
        renderer.Cull = IsCulled;
        if (clipRect is { } clip) renderer.EnableRectClipping(clip);
        return new(node, renderer);
    }

    /// <summary>The renderer of that place in a list; one that was destroyed is made anew.</summary>
    SubMeshRenderer RendererAt(List<SubMeshRenderer> renderers, int index, string name, Node parent)
    {
        if (index == renderers.Count) renderers.Add(CreateRenderer(name, parent));
        else if (!renderers[index].IsAlive)
        {
            renderers[index].Clear();
            renderers[index] = CreateRenderer(name, parent);
        }
        return renderers[index];
    }

    /// <summary>Hands the meshes of one text to its renderers, one after the other.</summary>
    ref struct Drawing(Glyphora text, bool isShown, ContentRepeat copies)
    {
        public int Count { get; private set; }
        public Bounds? Bounds { get; private set; }

        /// <summary>Draws what is in the scratch mesh, once for each copy.</summary>
        public void Add(in GlyphoraRenderData segment)
        {
            for (var copy = copies.First; copy < copies.End; copy++)
            {
                var renderer = text.RendererAt(text.subMeshRenderers, Count++, RendererName, text.RenderRoot.Node);
                if (segment.vertexCount == 0)
                {
                    renderer.Clear();
                    continue;
                }
                var offset = copies.Offset(copy);
                renderer.Rect.AnchoredPosition = new(offset, 0);
                renderer.SetMesh(scratchMesh);
                renderer.SetSurface(MaterialOf(segment), segment.blend, segment.paintTexture, text.stencilDepth);
                if (!isShown) renderer.Hide();

                var shift = new Vector3(offset, 0, 0);
                var moved = new Bounds(scratchMesh.Bounds.Min + shift, scratchMesh.Bounds.Max + shift);
                Bounds = Bounds is { } all ? all.Including(moved.Min).Including(moved.Max) : moved;
            }
        }
    }
}
