using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

public static class RectExtensions
{
    /// <summary>Whether two rectangles overlap in the world. Touching is not enough.</summary>
    public static bool IsRectCoveredAnotherRect(this UiRect a, UiRect b) => a.GetBounds().Overlaps(b.GetBounds());

    /// <summary>Cuts off what hangs below a limit, which is given in the rectangle's own units. The upper edge stays.</summary>
    public static void ClampRectTransformBottom(this UiRect rect, Rect limit)
    {
        var (area, size) = (rect.Rect, rect.SizeDelta);
        var height = area.YMax - Math.Max(limit.YMin, area.YMin);
        rect.SizeDelta = size with { Y = height };
        rect.AnchoredPosition += new Vector2(0, (1 - rect.Pivot.Y) * (size.Y - height));
    }
}
