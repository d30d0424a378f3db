using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Scrolls a text by the scroll view that it lies in.</summary>
public sealed partial class ScrollRectRangeViewport : RangeViewportAdapter, IClipper
{
    [StateProperty(nameof(RefreshViewport))] ScrollRect? scrollRect;

    /// <summary>What is shown around a range: left, bottom, right, top.</summary>
    [StateProperty(nameof(RefreshViewport)), PaddingBox] Vector4 padding;

    public UiRect Viewport => View.Viewport;

    ScrollRect View => !Exists(scrollRect) ? throw new InvalidOperationException($"ScrollRectRangeViewport requires a {nameof(ScrollRect)}.")
        : scrollRect.Content is null ? throw new InvalidOperationException($"The configured {nameof(ScrollRect)} has no Content {nameof(UiRect)}.")
        : scrollRect;

    protected override void OnEnabled()
    {
        CanvasUpdates.AddClipper(this);
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        CanvasUpdates.RemoveClipper(this);
        base.OnDisabled();
    }

    /// <summary>The text also moves when something else in the scroll view does, as when a list is sorted.</summary>
    void IClipper.UpdateClipping()
    {
        if (Exists(Text) && Exists(scrollRect) && scrollRect.Content is not null) RefreshVisibleWindow();
    }

    protected override Rect ResolveVisibleWindow() => ImageBounds.Transform(Viewport.Node, Viewport.Rect, ValidText.Node);

    protected override void RevealRange(in RangeScrollRequest request)
    {
        var (content, margin) = (View.Content!.Node, Vector4.Max(padding, Vector4.Zero));
        var bounds = ImageBounds.Transform(request.Text.Node, request.Bounds, content);
        bounds = Rect.FromMinMax(new(bounds.XMin - margin.X, bounds.YMin - margin.Y), new(bounds.XMax + margin.Z, bounds.YMax + margin.W));
        // The layout may have changed since the last scroll.
        RefreshVisibleWindow();
        request.Text.RevealLocalSpan(ImageBounds.Transform(content, bounds, request.Text.Node));
    }

    protected override void ScrollViewport(double dx, double dy)
    {
        Scroll(View, ValidText.Node, dx, dy);
        RefreshVisibleWindow();
    }

    /// <summary>Moves the content of a scroll view by a distance in a text that lies in it, y pointing down.</summary>
    internal static void Scroll(ScrollRect scroll, Node text, double dx, double dy)
    {
        var view = scroll.Viewport.Node;
        var hidden = ImageBounds.Transform(scroll.Content!.Node, scroll.Content.Rect, view).Size - scroll.Viewport.Rect.Size;
        var delta = view.InverseTransformPoint(text.TransformPoint(new((float)dx, (float)-dy, 0))) - view.InverseTransformPoint(text.Position);
        scroll.StopMovement();
        if (scroll.IsHorizontal && hidden.X > 0) scroll.HorizontalPosition = Math.Clamp(scroll.HorizontalPosition + delta.X / hidden.X, 0, 1);
        if (scroll.IsVertical && hidden.Y > 0) scroll.VerticalPosition = Math.Clamp(scroll.VerticalPosition + delta.Y / hidden.Y, 0, 1);
    }
}
