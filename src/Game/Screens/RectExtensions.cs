using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

public static class RectExtensions
{
    /// <summary>Whether two rectangles overlap in the world. Touching is not enough.</summary>
    public static bool IsRectCoveredAnotherRect(this UiRect a, UiRect b)
    {
        var (first, second) = (GetWorldRect(a), GetWorldRect(b));
        return first.XMin < second.XMax && second.XMin < first.XMax && first.YMin < second.YMax && second.YMin < first.YMax;
    }

    /// <summary>The upright rectangle around a rectangle, in the world.</summary>
    public static Rect GetWorldRect(this UiRect rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var corner in corners) (min, max) = (Vector2.Min(min, new(corner.X, corner.Y)), Vector2.Max(max, new(corner.X, corner.Y)));
        return Rect.FromMinMax(min, max);
    }
}
