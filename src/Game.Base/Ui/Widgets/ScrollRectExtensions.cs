using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Brings parts of a scrolled content into view.</summary>
public static class ScrollRectExtensions
{
    /// <summary>How far the content may be off and still count as in place.</summary>
    const float Tolerance = 0.001f;

    /// <summary>
    /// Scrolls as little as it takes to show all of a child, with room above and below it. Calls back once it is in view, or when other
    /// scrolling takes over.
    /// </summary>
    public static void EnsureManualVisibility(
        this ScrollRect scroll, UiRect child, float duration, float paddingTop = 0, float paddingBottom = 0, Action? onCompleted = null)
    {
        var content = scroll.Content!;
        var (area, view) = (child.GetBounds(content.Node), scroll.Viewport.GetBounds(content.Node));
        var above = area.YMax - (view.YMax - paddingTop);
        var below = area.YMin - (view.YMin + paddingBottom);
        var way = above > 0 ? above : Math.Min(below, 0);
        // What is in view now may be on its way out.
        Tweens.Kill(content);
        if (MathF.Abs(way) <= Tolerance)
        {
            onCompleted?.Invoke();
            return;
        }
        scroll.StopMovement();
        var tween = content.Node.LocalMoveYTo(content.Node.LocalPosition.Y - way, duration).SetEase(TweenEase.OutCubic);
        if (onCompleted is not null) tween.OnKill(onCompleted);
    }

    /// <summary>
    /// The same for a list whose rows hang from the top of the content, by their anchored positions alone: it works while the list is scaled
    /// to nothing. It takes its time and calls back even if there is nothing to scroll.
    /// </summary>
    public static void EnsureVisibility(
        this ScrollRect scroll, UiRect child, float duration, float paddingTop = 0, float paddingBottom = 0, Action? onCompleted = null)
    {
        var content = scroll.Content!;
        var top = content.AnchoredPosition.Y + child.AnchoredPosition.Y;
        var way = top > -paddingTop ? -paddingTop - top : Math.Max(paddingBottom - scroll.Viewport.Height - top + child.Height, 0);
        Tweens.Kill(content);
        scroll.StopMovement();
        var tween = content.MoveYTo(content.AnchoredPosition.Y + way, duration);
        if (onCompleted is not null) tween.OnComplete(onCompleted);
    }

    /// <summary>Whether all of a child is in view.</summary>
    public static bool IsVisible(this ScrollRect scroll, UiRect child)
    {
        var (area, view) = (child.GetBounds(), scroll.Viewport.GetBounds());
        return area.XMin >= view.XMin - Tolerance && area.XMax <= view.XMax + Tolerance
            && area.YMin >= view.YMin - Tolerance && area.YMax <= view.YMax + Tolerance;
    }

    /// <summary>The scroll position that has a part of the content in the middle, as far as there is content around it.</summary>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollRect scroll, UiRect item)
    {
        var content = scroll.Content!;
        return scroll.CalculateFocusedScrollPosition(item.GetBounds(content.Node).Center + content.Size * content.Pivot);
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

    /// <summary>True while focusing on the item would still move the content.</summary>
    public static bool IsScrollFocused(this ScrollRect scroll, UiRect item) =>
        Vector2.DistanceSquared(scroll.NormalizedPosition, scroll.CalculateFocusedScrollPosition(item)) >= 1e-10f;

    /// <summary>At the even pace at which the whole content would pass in <paramref name="fullScrollDuration"/>.</summary>
    public static Tween ScrollToItemCalculatedDuration(this ScrollRect scroll, UiRect item, float fullScrollDuration, float minDuration)
    {
        var target = scroll.CalculateFocusedScrollPosition(item);
        var duration = Math.Max(minDuration, MathF.Abs(target.Y - scroll.NormalizedPosition.Y) * fullScrollDuration);
        return scroll.ScrollTo(target, duration).SetEase(TweenEase.Linear);
    }

    public static Tween ScrollToItemFixedDuration(this ScrollRect scroll, UiRect item, float duration) =>
        scroll.ScrollTo(scroll.CalculateFocusedScrollPosition(item), duration).SetEase(TweenEase.OutQuint);

    public static Tween SmoothScrollTo(this ScrollRect scroll, float progress, TweenMoveParameters parameters) =>
        scroll.SmoothScrollTo(progress, parameters.Duration, parameters.TweenEase);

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
}
