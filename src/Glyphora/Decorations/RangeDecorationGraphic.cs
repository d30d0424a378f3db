/*
 * Puts a finished mesh on the canvas for one text and keeps its clip and culling in step with that
 * text. Create hooks it to the owner's events, Show hands over mesh and material, and OnDestroyed
 * unhooks it. Cull and SetClipRect bring in the mask's rectangle, which RefreshCull weighs
 * together with the owner's visibility.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>One draw of a text's decorations. It shows what it is given, and is cut and hidden with the text.</summary>
sealed class RangeDecorationGraphic : Graphic
{
    Glyphora owner = null!;
    Rect meshRect;
    /// <summary>
    /// Null sets no limit; an empty rectangle hides the graphic.
    /// </summary>
    Rect? cullClipRect;

    public static RangeDecorationGraphic Create(Glyphora owner, Node node)
    {
        var graphic = new RangeDecorationGraphic { owner = owner, RaycastTarget = false };
        node.Add(graphic);
        owner.CanvasClipChanged += graphic.ApplyClip;
        owner.RenderPositionChanged += graphic.RefreshCull;
        owner.VisibilityChanged += graphic.RefreshCull;
        return graphic;
    }

    public void Show(MeshBuilder mesh, Material? material, float offsetX)
    {
        Node.ActiveSelf = true;
        Rect.Pivot = owner.Rect.Pivot;
        Rect.AnchoredPosition = new(offsetX, 0);
        IsMaskable = owner.IsMaskable;
        Material = material;
        UpdateMaterial();
        CanvasRenderer.SetMesh(mesh);
        CanvasGeometry.NotifyChanged(CanvasRenderer);
        var bounds = CanvasRenderer.Mesh.Bounds;
        // Must be current before RefreshCull below, which tests it against the clip.
        meshRect = new(bounds.Min.X, bounds.Min.Y, bounds.Size.X, bounds.Size.Y);
        ApplyClip();
        RefreshCull();
    }

    /// <summary>
    /// Geometry comes from Show, so rebuild and dirty calls do nothing.
    /// </summary>
    public override void Rebuild(CanvasStep step) { }
    public override void SetLayoutDirty() { }
    public override void SetVerticesDirty() { }

    /// <summary>A mask around the text came or went.</summary>
    public override void SetMaterialDirty()
    {
        if (IsActiveAndEnabled && Material is not null) UpdateMaterial();
    }

    public override void Cull(Rect clip, bool isValid)
    {
        // An invalid clip hides the graphic here, whereas in SetClipRect it lifts the limit.
        cullClipRect = isValid ? clip : default(Rect);
        RefreshCull();
    }

    public override void SetClipRect(Rect clip, bool isValid)
    {
        if (!isValid) cullClipRect = null;
        RefreshCull();
        ApplyClip();
    }

    protected override void OnCullingChanged() { }

    protected override void OnDestroyed()
    {
        // Otherwise the owner's events would still hold and call the destroyed graphic.
        owner.CanvasClipChanged -= ApplyClip;
        owner.RenderPositionChanged -= RefreshCull;
        owner.VisibilityChanged -= RefreshCull;
        base.OnDestroyed();
    }

    void ApplyClip() => owner.ApplyCanvasClip(CanvasRenderer);

    void RefreshCull() =>
        SetCull(!owner.IsVisible || cullClipRect is { } clip && !(clip is { Width: > 0, Height: > 0 } && clip.Overlaps(Clipping.ToRootCanvas(Node, meshRect))));
}
