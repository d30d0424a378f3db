using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

public static class RectExtensions
{
    /// <summary>Whether two rectangles overlap in the world. Touching is not enough.</summary>
    public static bool IsRectCoveredAnotherRect(this UiRect a, UiRect b)
    {
        var (first, second) = (a.GetBounds(), b.GetBounds());
        return first.XMin < second.XMax && second.XMin < first.XMax && first.YMin < second.YMax && second.YMin < first.YMax;
    }

    /// <summary>The upright rectangle around all of these, in the space of another node.</summary>
    public static Rect GetBoundsRectOfRects(this IEnumerable<UiRect> rects, Node parent)
    {
        var world = rects.GetWorldBounds();
        Vector3 min = parent.InverseTransformPoint(new(world.XMin, world.YMin, 0)), max = parent.InverseTransformPoint(new(world.XMax, world.YMax, 0));
        return Rect.FromMinMax(new(min.X, min.Y), new(max.X, max.Y));
    }

    /// <summary>Cuts off what hangs below a limit, which is given in the rectangle's own units. The upper edge stays.</summary>
    public static void ClampRectTransformBottom(this UiRect rect, Rect limit)
    {
        var (area, size) = (rect.Rect, rect.SizeDelta);
        var height = area.YMax - Math.Max(limit.YMin, area.YMin);
        rect.SizeDelta = size with { Y = height };
        rect.AnchoredPosition += new Vector2(0, (1 - rect.Pivot.Y) * (size.Y - height));
    }
}
