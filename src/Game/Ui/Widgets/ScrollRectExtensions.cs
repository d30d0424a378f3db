using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Brings parts of a scrolled content into view.</summary>
public static class ScrollRectExtensions
{
    /// <summary>How far the content may be off and still count as in place.</summary>
    const float Tolerance = 0.001f;

    /// <summary>Scrolls as little as it takes to show all of a child, with room above and below it. Calls back once it is in view.</summary>
    public static void EnsureManualVisibility(
        this ScrollRect scroll, UiRect child, float duration, float paddingTop = 0, float paddingBottom = 0, Action? onCompleted = null)
    {
        var content = scroll.Content!;
        var (area, view) = (BoundsIn(content, child), BoundsIn(content, scroll.Viewport));
        var above = area.YMax - (view.YMax - paddingTop);
        var below = area.YMin - (view.YMin + paddingBottom);
        var way = above > 0 ? above : Math.Min(below, 0);
        if (MathF.Abs(way) <= Tolerance)
        {
            onCompleted?.Invoke();
            return;
        }
        Tweens.Kill(content);
        scroll.StopMovement();
        var tween = content.Node.LocalMoveYTo(content.Node.LocalPosition.Y - way, duration).SetEase(TweenEase.OutCubic);
        if (onCompleted is not null) tween.OnComplete(onCompleted);
    }

    /// <summary>The scroll position that has a part of the content in the middle, as far as there is content around it.</summary>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollRect scroll, UiRect item)
    {
        var content = scroll.Content!;
        return scroll.CalculateFocusedScrollPosition(BoundsIn(content, item).Center + content.Size * content.Pivot);
    }

    /// <param name="focusPoint">From the lower left corner of the content.</param>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollRect scroll, Vector2 focusPoint)
    {
        var content = scroll.Content!;
        var scale = new Vector2(content.Node.LocalScale.X, content.Node.LocalScale.Y);
        var (size, view, position) = (content.Size * scale, scroll.Viewport.Size, scroll.NormalizedPosition);
        for (var axis = 0; axis < 2; axis++)
            if ((axis == 0 ? scroll.IsHorizontal : scroll.IsVertical) && size[axis] > view[axis])
                position[axis] = Math.Clamp((focusPoint[axis] * scale[axis] - view[axis] / 2) / (size[axis] - view[axis]), 0, 1);
        return position;
    }

    public static void FocusOnItem(this ScrollRect scroll, UiRect item) => scroll.NormalizedPosition = scroll.CalculateFocusedScrollPosition(item);

    public static Tween FocusOnItem(this ScrollRect scroll, UiRect item, float startDelay, float duration)
    {
        Tweens.Kill(scroll);
        return scroll.ScrollTo(scroll.CalculateFocusedScrollPosition(item), duration).SetDelay(startDelay);
    }

    /// <summary>To a share of the way up: 1 is the top.</summary>
    public static Tween SmoothScrollTo(this ScrollRect scroll, float progress, float duration, TweenEase ease = TweenEase.InOutCubic)
    {
        Tweens.Kill(scroll);
        return scroll.ScrollVerticallyTo(progress, duration).SetEase(ease);
    }

    /// <summary>Where a child of the content stands, by its distance from the top: 1 is the top.</summary>
    public static float GetNormalizedPositionInScroll(this ScrollRect scroll, UiRect item)
    {
        var range = scroll.Content!.Height - scroll.Viewport.Height;
        if (range <= 0) return 1;
        return 1 - Math.Clamp(MathF.Abs(item.AnchoredPosition.Y) - scroll.Viewport.Height / 2, 0, range) / range;
    }

    /// <summary>The upright rectangle around one rectangle in the space of another.</summary>
    internal static Rect BoundsIn(UiRect space, UiRect rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var corner in corners)
        {
            var point = space.Node.InverseTransformPoint(corner);
            (min, max) = (Vector2.Min(min, new(point.X, point.Y)), Vector2.Max(max, new(point.X, point.Y)));
        }
        return Rect.FromMinMax(min, max);
    }
}
