using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>A text in the world. Its mesh is drawn together with those of other texts that are sorted alike.</summary>
public sealed partial class GlyphoraWorld : GlyphoraBase, IWorldBatchSource, IWorldPointerTarget
{
    static readonly List<GlyphoraWorld> activeInstances = [];
    static Scene? raycasterCheckedScene;

    [StateProperty(nameof(RaiseSortingChanged))] int sortingOrder;
    [StateProperty(nameof(RaiseSortingChanged))] int sortingLayerID;

    /// <summary>Takes the light of a <see cref="DirectionalLight"/>.</summary>
    [StateProperty(nameof(SetAppearanceDirty))] bool lit;

    /// <summary>Keeps the text apart from others. Nothing is drawn that would show a shadow.</summary>
    [StateProperty(nameof(RaiseSortingChanged))] bool castShadows;

    /// <summary>Is drawn by itself, so that it is sorted by its own distance.</summary>
    [StateProperty(nameof(RaiseSortingChanged))] bool standalone;

    readonly SurfaceMaterialPool.Slots materials = new();

    /// <summary>The pieces of the text's mesh that the batcher has.</summary>
    readonly List<(int Sequence, int SortIndex)> capturedSegments = [];

    IWorldTextDecoration? decorationBelow, decorationAbove;
    Action? recollect;
    bool isRetaining, isFollowingCamera;

    /// <summary>Pixels for a unit, as the camera sees it; NaN when that doesn't matter.</summary>
    float displayPixelsPerUnit = float.NaN;

    public static event Action<GlyphoraWorld>? Activated, Deactivated;

    /// <summary>The mesh was given to be drawn, or there is none any more.</summary>
    public event Action<GlyphoraWorld>? RenderDataAvailable, RenderDataCleared;
    public event Action<GlyphoraWorld>? RenderSuppressionChanged, AlphaChanged, SortingChanged, ParentChanged;

    /// <summary>All that are enabled.</summary>
    public static IReadOnlyList<GlyphoraWorld> Active => activeInstances;

    public override bool IsWorldSpace => true;

    /// <summary>Here it can be set by its path, too.</summary>
    public override bool RaycastTarget { get => base.RaycastTarget; set => base.RaycastTarget = value; }

    int IWorldBatchSource.BatchGroupId => standalone ? InstanceId : 0;
    bool IWorldBatchSource.RenderSuppressed => !IsVisible;
    float IWorldBatchSource.Opacity => Color.A;
    Node IWorldPointerTarget.HitObject => Node;
    bool IWorldPointerTarget.IsHitAt(Vector2 local) => true;

    /// <summary>Whoever draws behind the text or in front of it says so; null ends that.</summary>
    internal void SetDecorationRenderer(bool above, IWorldTextDecoration? renderer)
    {
        if (above) decorationAbove = renderer;
        else decorationBelow = renderer;
    }

    /// <summary>Takes the decorations anew before the next picture. The text's own mesh stays.</summary>
    internal void RequestRecollect()
    {
        if (recollect is not null || !IsRunning) return;
        WorldBatcher.Preparing += recollect = Recollect;
    }

    /// <summary>The text is to be drawn in another place among others.</summary>
    public void RaiseSortingChanged()
    {
        WorldBatcher.Shared.ContextChanged(this);
        SortingChanged?.Invoke(this);
    }

    void IWorldBatchSource.Collect(List<BatchSegment> buffer)
    {
        decorationBelow?.CollectSegments(buffer);
        if (isRetaining)
            foreach (var (sequence, sortIndex) in capturedSegments) buffer.Add(new() { sequence = sequence, sortIndex = sortIndex, retained = true });
        else CollectText(buffer);
        decorationAbove?.CollectSegments(buffer);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        DocumentChanged += FollowCamera;
        FollowCamera();
        activeInstances.Add(this);
        WorldPointerTargets.Register(this);
        WorldBatcher.Shared.Activate(this);
        Activated?.Invoke(this);
    }

    /// <summary>By now, all that has come with it is there.</summary>
    protected override void OnStart() => WarnIfNoRaycaster();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        DocumentChanged -= FollowCamera;
        FollowCamera();
        activeInstances.Remove(this);
        WorldPointerTargets.Unregister(this);
        if (recollect is not null) WorldBatcher.Preparing -= recollect;
        recollect = null;
        WorldBatcher.Shared.Deactivate(this);
        Deactivated?.Invoke(this);
    }

    protected override void OnParentChanged()
    {
        base.OnParentChanged();
        WorldBatcher.Shared.ContextChanged(this);
        ParentChanged?.Invoke(this);
    }

    private protected override void UpdateRendering()
    {
        var hasDecorations = (decorationBelow?.PrepareSegments() ?? false) | (decorationAbove?.PrepareSegments() ?? false);
        if (hasDecorations || (isRetaining ? capturedSegments.Count > 0 : MeshGenerator is { HasGeneratedData: true }))
        {
            WorldBatcher.Shared.Capture(this);
            if (hasDecorations || capturedSegments.Count > 0)
            {
                RenderDataAvailable?.Invoke(this);
                return;
            }
        }
        ClearAllRenderers();
    }

    private protected override void ClearAllRenderers()
    {
        WorldBatcher.Shared.ClearRenderData(this);
        RenderDataCleared?.Invoke(this);
        capturedSegments.Clear();
        materials.ReleaseFrom(0);
    }

    private protected override void ApplyVisibility()
    {
        FollowCamera();
        WorldBatcher.Shared.SuppressionChanged(this);
        RenderSuppressionChanged?.Invoke(this);
    }

    private protected override void ApplyAlpha()
    {
        WorldBatcher.Shared.OpacityChanged(this);
        AlphaChanged?.Invoke(this);
    }

    private protected override void OnDeInit() => materials.ReleaseFrom(0);

    /// <summary>A drag goes on over the interface, which no camera sees.</summary>
    private protected override Camera? ResolveEventCamera(PointerEventData data) =>
        (data.CurrentRaycast.Raycaster as WorldPointerRaycaster ?? data.PressRaycast.Raycaster as WorldPointerRaycaster)?.EventCamera;

    internal override bool PositionFollowsGeometry => true;

    internal override void ResolveViewportBounds(out Rect? masks, out Rect? display)
    {
        masks = display = null;
        displayPixelsPerUnit = float.NaN;
        if (Document is null || !float.IsNaN(ProjectedScaleOverride) || CameraView.FindFor(Node) is not { } camera) return;
        if (!CameraView.TryProject(camera, Rect, out var view)) return;
        display = view;
        displayPixelsPerUnit = CameraView.PixelsPerUnit(camera, Rect);
    }

    internal override float ProjectedEmPixels() => float.IsNaN(displayPixelsPerUnit) ? base.ProjectedEmPixels() : CurrentFontSize * displayPixelsPerUnit;

    void CollectText(List<BatchSegment> buffer)
    {
        capturedSegments.Clear();
        if (MeshGenerator is not { HasGeneratedData: true } generator) return;
        foreach (var segment in generator.CollectRenderData())
        {
            var source = segment.materialOverride ?? HalvaneMaterials.World(lit, segment.surfaceTier);
            buffer.Add(new()
            {
                material = materials.Resolve(capturedSegments.Count, source, segment.blend, segment.paintTexture),
                lit = lit, sequence = segment.sequence, sortIndex = segment.sortIndex,
                vertices = segment.vertices, uvs0 = segment.uvs0, uvs1 = segment.hasUv1 ? segment.uvs1 : null,
                uvs2 = segment.hasUv2 ? segment.uvs2 : null, uvs3 = segment.hasUv3 ? segment.uvs3 : null,
                colors = segment.colors, triangles = segment.triangles, vertexOffset = segment.vertexOffset, vertexCount = segment.vertexCount,
                triangleOffset = segment.triangleOffset, triangleCount = segment.triangleCount,
            });
            capturedSegments.Add((segment.sequence, segment.sortIndex));
        }
        materials.ReleaseFrom(capturedSegments.Count);
    }

    void Recollect()
    {
        WorldBatcher.Preparing -= recollect;
        recollect = null;
        isRetaining = true;
        try
        {
            UpdateRendering();
        }
        finally
        {
            isRetaining = false;
        }
    }

    /// <summary>Of a long text only what the camera sees is processed, so it has to be looked what that is.</summary>
    void FollowCamera()
    {
        var follows = IsRunning && IsVisible && Document is not null;
        if (follows == isFollowingCamera) return;
        isFollowingCamera = follows;
        if (!follows) FrameUpdated -= Viewport.Refresh;
        else
        {
            FrameUpdated += Viewport.Refresh;
            Viewport.Refresh();
        }
    }

    void WarnIfNoRaycaster()
    {
        if (!RaycastTarget || Node.Scene is not { } scene || scene == raycasterCheckedScene) return;
        raycasterCheckedScene = scene;
        foreach (var raycaster in EventSystem.Raycasters)
            if (raycaster is WorldPointerRaycaster) return;
        Log.Warning($"[Glyphora] '{Name}' is an interactive {nameof(GlyphoraWorld)} but no {nameof(WorldPointerRaycaster)} was found in the scene. Pointer "
            + $"events (clicks, hover, interactive ranges) will not fire. Add a {nameof(WorldPointerRaycaster)} to the camera that should pick up these "
            + "events, or set RaycastTarget = false on this text if it is purely decorative.", this);
    }
}
