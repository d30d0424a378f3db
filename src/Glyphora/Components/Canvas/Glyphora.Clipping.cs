using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

// Masks around the text tell its own renderer where they cut. Those that draw the text have to follow, and the text may cut itself as well.
partial class Glyphora : IClipper, ICanvasClipSource
{
    const string ClipRootName = "-_GYClip_-";

    /// <summary>What the masks around the text leave, in the space of the root canvas; null for nothing, or without any.</summary>
    Rect? maskClip;
    bool isMasked;
    Vector2 maskSoftness;
    bool isClippedAway;

    /// <summary>What the text cuts of itself, in its own space.</summary>
    Rect? contentClip;
    Vector2 contentSoftness;
    Node? clipRoot;
    RectMask? contentMask;
    bool isClipperAdded;

    // What the renderers have.
    Rect? clipRect;
    Vector2 clipSoftness;

    /// <summary>Everything that is drawn, in the text's own space.</summary>
    Bounds? meshBounds;

    /// <summary>The text is cut elsewhere. Who draws on it calls <see cref="ApplyCanvasClip"/>.</summary>
    public event Action? CanvasClipChanged;

    bool IsCulled => isClippedAway || !IsVisible;

    /// <summary>What the text cuts, and what is cut of it to scroll it.</summary>
    Rect? OwnClip => contentClip is { } own && LocalClipRect is { } shown ? ImageBounds.Intersect(own, shown) : contentClip ?? LocalClipRect;

    Rect? ICanvasClipSource.CanvasClipRect => OwnClip;

    /// <summary>Cuts another renderer like the text.</summary>
    public void ApplyCanvasClip(CanvasRenderer target)
    {
        if (clipRect is { } clip) target.EnableRectClipping(clip);
        else target.DisableRectClipping();
    }

    /// <summary>Shows only what lies in a rectangle of the text's own space, and fades it towards the edges.</summary>
    public void ClipContent(Rect rect, Vector2 softness)
    {
        if (contentClip == rect && Vector2.DistanceSquared(contentSoftness, softness) < NoDistance) return;
        (contentClip, contentSoftness) = (rect, softness);
        RefreshClip();
    }

    public void ReleaseContentClip()
    {
        if (contentClip is null) return;
        (contentClip, contentSoftness) = (null, default);
        RefreshClip();
    }

    public override void SetClipRect(Rect clip, bool isValid)
    {
        base.SetClipRect(clip, isValid);
        maskClip = isValid ? clip : null;
        isMasked = isValid;
        if (!isValid) SetClippedAway(false);
        viewport?.Refresh();
        RefreshClip();
    }

    public override void SetClipSoftness(Vector2 softness)
    {
        base.SetClipSoftness(softness);
        maskSoftness = softness;
        RefreshClip();
    }

    public override void Cull(Rect clip, bool isValid)
    {
        maskClip = isValid ? clip : null;
        isMasked = true;
        // Until it comes into view, it doesn't matter what of the text would be seen.
        var isAway = !isValid || !clip.Overlaps(DrawnRect);
        if (!isAway || !isClippedAway) viewport?.Refresh();
        SetClippedAway(isAway);
    }

    void IClipper.UpdateClipping()
    {
        viewport?.Refresh();
        RefreshClip();
    }

    protected override void OnCullingChanged() => ApplyEffectiveCull();

    /// <summary>Where the text is drawn, in the space of the root canvas. It may well reach out of its rectangle.</summary>
    Rect DrawnRect => Clipping.ToRootCanvas(Node, meshBounds is { } drawn
        ? new(drawn.Min.X + WindowLocalOffset.X, drawn.Min.Y + WindowLocalOffset.Y, drawn.Size.X, drawn.Size.Y)
        : Rect.Rect);

    /// <summary>After another mesh the masks may see more of the text, or less.</summary>
    void RefreshCull()
    {
        if (maskClip is { } clip) SetClippedAway(!clip.Overlaps(DrawnRect));
    }

    void SetClippedAway(bool clippedAway)
    {
        if (isClippedAway == clippedAway) return;
        isClippedAway = clippedAway;
        SetCull(IsCulled);
        ApplyEffectiveCull();
        if (clippedAway) NoteAway();
        else if (lacksMesh) ShowAgain();
    }

    /// <summary>Still in this frame: the text is laid out, so that only its mesh is to be made.</summary>
    void ShowAgain()
    {
        _ = Buffers;
        SetAppearanceDirty();
    }

    void ApplyEffectiveCull()
    {
        CanvasRenderer.Cull = IsCulled;
        foreach (var one in subMeshRenderers)
            if (one.IsAlive) one.Renderer.Cull = IsCulled;
        foreach (var one in stampRenderers)
            if (one.IsAlive) one.Renderer.Cull = IsCulled;
    }

    void RefreshClip()
    {
        if (!IsAttached) return;
        if (isClipperAdded != (OwnClip is not null && IsRunning))
        {
            isClipperAdded = !isClipperAdded;
            if (isClipperAdded) CanvasUpdates.AddClipper(this);
            else CanvasUpdates.RemoveClipper(this);
        }

        var (clip, softness) = (maskClip, maskSoftness);
        var isContentCut = false;
        if (OwnClip is { } own && Canvas is not null)
        {
            var canvasRect = Clipping.ToRootCanvas(Node, own);
            clip = maskClip is { } outer ? ImageBounds.Intersect(outer, canvasRect) : canvasRect;
            if (contentClip is not null)
            {
                var scale = new Vector2(own.Width > 0 ? canvasRect.Width / own.Width : 1, own.Height > 0 ? canvasRect.Height / own.Height : 1);
                softness = Vector2.Round(contentSoftness * scale);
            }
            isContentCut = IsRunning && (contentClip is not null || IsWindowDeclared);
            if (isContentCut) SyncContentMask(own, softness);
        }
        if (!isContentCut && Exists(contentMask)) contentMask.Enabled = false;

        if (softness != clipSoftness)
        {
            clipSoftness = softness;
            foreach (var one in subMeshRenderers.Concat(stampRenderers))
                if (one.IsAlive) one.Renderer.ClipSoftness = softness;
        }
        if (clip != clipRect)
        {
            clipRect = clip;
            foreach (var one in subMeshRenderers.Concat(stampRenderers))
                if (one.IsAlive) ApplyCanvasClip(one.Renderer);
            CanvasClipChanged?.Invoke();
        }
        RefreshMaskStampRegion();
    }

    /// <summary>Cuts the graphics that were put into the text too.</summary>
    void SyncContentMask(Rect clip, Vector2 fade)
    {
        if (!Exists(clipRoot))
        {
            clipRoot = CreateHiddenNode(ClipRootName, Node);
            clipRoot.MoveFirst();
            RenderRoot.Node.SetParent(clipRoot, keepWorldPlacement: false);
        }
        if (!Exists(contentMask)) contentMask = clipRoot.AddComponent<RectMask>();
        var box = Rect.Rect;
        var padding = new Edges(clip.XMin - box.XMin, clip.YMin - box.YMin, box.XMax - clip.XMax, box.YMax - clip.YMax);
        if (contentMask.Padding != padding) contentMask.Padding = padding;
        var softness = new Vector2Int((int)fade.X, (int)fade.Y);
        if (contentMask.Softness != softness) contentMask.Softness = softness;
        contentMask.Enabled = true;
    }

    void StopClipping()
    {
        if (isClipperAdded) CanvasUpdates.RemoveClipper(this);
        isClipperAdded = false;
        if (Exists(contentMask)) contentMask.Enabled = false;
    }
}
