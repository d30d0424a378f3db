using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play;

public static class ReviveProcessors
{
    /// <summary>Where in the world everything lies that a revive restores; null when it lies nowhere.</summary>
    public static Rect? GetMaskArea(this IEnumerable<IReviveProcessor> processors)
    {
        var masks = processors.Select(static p => p.GetReviveMaskData()?.MaskRect).OfType<UiRect>().ToArray();
        return masks.Length == 0 ? null : masks.GetBoundsRectOfRects();
    }

    /// <summary>Puts a rectangle around that. It has no size when there is nothing.</summary>
    public static void Surround(this UiRect mask, IEnumerable<IReviveProcessor> processors)
    {
        var area = processors.GetMaskArea();
        mask.SizeDelta = area?.Size ?? default;
        if (area is { } place) mask.Node.Position = new(place.Center, 0);
    }
}
