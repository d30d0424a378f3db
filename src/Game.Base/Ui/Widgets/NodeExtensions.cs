using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

public static class NodeExtensions
{
    /// <summary>Makes so many children active: the first ones, and new ones where there are too few.</summary>
    public static void SetChildrenCount(this Node parent, int count, Func<Node> create)
    {
        while (parent.Children.Count < count) parent.Add(create());
        for (var i = 0; i < parent.Children.Count; i++) parent.Children[i].ActiveSelf = i < count;
    }

    /// <summary>Changes the pivot and leaves the rectangle where it is.</summary>
    public static void SetPivot(this UiRect rect, Vector2 pivot)
    {
        // Where the anchors lie apart, they take the pivot along for their part of the size.
        var shift = rect.SizeDelta * (pivot - rect.Pivot);
        rect.Pivot = pivot;
        rect.AnchoredPosition += shift;
    }

    /// <summary>Hangs the rectangle elsewhere and leaves its pivot where it is.</summary>
    public static void SetAnchor(this UiRect rect, Vector2 min, Vector2 max)
    {
        var position = rect.Node.Position;
        (rect.AnchorMin, rect.AnchorMax) = (min, max);
        rect.Node.Position = position;
    }

    /// <summary>The smallest upright rectangle around all of these, in the space of a node or in the world; empty when there are none.</summary>
    public static Rect GetBoundsRectOfRects(this IEnumerable<UiRect> rects, Node? space = null) =>
        rects.Select(rect => rect.GetBounds(space)).DefaultIfEmpty().Aggregate((a, b) => a.Including(b));
}
