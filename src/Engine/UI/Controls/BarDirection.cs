using System.Numerics;

namespace Zarnock.Engine.UI;

/// <summary>Which way the value of a slider or scroll bar grows.</summary>
public enum BarDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

static class BarDirections
{
    public static int Axis(this BarDirection direction) => direction is BarDirection.LeftToRight or BarDirection.RightToLeft ? 0 : 1;

    public static bool IsReversed(this BarDirection direction) => direction is BarDirection.RightToLeft or BarDirection.TopToBottom;

    /// <summary>Anchors a part of the bar between two shares of its length.</summary>
    public static void Anchor(this BarDirection direction, UiRect part, float from, float to)
    {
        if (direction.IsReversed()) (from, to) = (1 - to, 1 - from);
        var (min, max) = (part.AnchorMin, part.AnchorMax);
        (min[direction.Axis()], max[direction.Axis()]) = (from, to);
        (part.AnchorMin, part.AnchorMax) = (min, max);
    }

    /// <summary>Where a point of the bar's area lies along its length, 0 to 1, when a handle is held off its start.</summary>
    public static bool TryGetShare(this BarDirection direction, UiRect area, Vector2 screen, float room, float offset, out float share)
    {
        share = 0;
        if (room <= 0 || !area.TryGetLocalPoint(screen, out var local)) return false;
        var axis = direction.Axis();
        share = Math.Clamp((local[axis] - area.Rect.Position[axis] - offset) / room, 0, 1);
        if (direction.IsReversed()) share = 1 - share;
        return true;
    }
}
