/*
 * Scrolls a text by moving its render root and stamp root, then refreshes the stamp region and
 * culling, which depend on the offset.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

// How a text is scrolled on a canvas: its mesh stays, and what draws it moves.
partial class Glyphora
{
    internal override bool RenderRootOffsetsGeometry => true;
    internal override bool EmitsWholeContent => contentClip is not null;

    internal override void ApplyWindowScroll(Vector2 offset)
    {
        if (!Exists(renderRoot) && offset == default) return;
        RenderRoot.AnchoredPosition = offset;
        if (Exists(stampRoot)) stampRoot.Rect!.AnchoredPosition = offset;
        // An unsplit stamp is on the text's own renderer, which isn't moved here, so it has to be
        // built again as a split one.
        if (isStampActive && !isStampSplit && offset != default) SetAppearanceDirty();
        RefreshMaskStampRegion();
        RefreshCull();
    }

    internal override void ResolveViewportBounds(out Rect? masks, out Rect? display)
    {
        masks = display = null;
        if (Canvas?.RootCanvas is not { } root) return;
        display = ImageBounds.Transform(root.Node, root.Rect.Rect, Node);
        // Masked without a clip gives an empty rectangle; null is kept for a text that no mask
        // limits.
        if (isMasked) masks = maskClip is { } clip ? ImageBounds.Transform(root.Node, clip, Node) : default(Rect);
    }

    internal override float ProjectedEmPixels()
    {
        if (!float.IsNaN(ProjectedScaleOverride)) return base.ProjectedEmPixels();
        if (Canvas is not { RootCanvas.Mode: not CanvasMode.World } canvas) return float.PositiveInfinity;
        var scale = Node.LossyScale.Y / canvas.RootCanvas.Node.LossyScale.Y;
        // Scale 0.5, size 40 and factor 2 give 40 pixels; a root scale of zero makes the quotient
        // non-finite, which counts as 1.
        return (float.IsFinite(scale) ? scale : 1) * CurrentFontSize * canvas.ScaleFactor;
    }

    internal override void OnViewportPublished() => RefreshClip();
}
