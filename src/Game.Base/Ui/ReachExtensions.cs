using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui;

static class ReachExtensions
{
    static readonly List<RaycastResult> s_hits = [];

    /// <summary>Whether a pointer would find this: not covered, not off the screen, not closed to input.</summary>
    public static bool IsWithinReach(this UiComponent part) => FindHit(MiddleOf(part)) == part.Node;

    /// <summary>The same for the keys, which also bring into view what a list hides beyond its edges.</summary>
    public static bool IsWithinReachOfKeys(this UiComponent part)
    {
        if (part.IsWithinReach()) return true;
        if (part.Node.FindAbove<ScrollRect>() is not { } list) return false;
        var (middle, view) = (MiddleOf(part), list.Viewport.GetBounds());
        var nearest = Vector2.Clamp(middle.AsVector2(), view.Position + Vector2.One, view.Position + view.Size - Vector2.One);
        // What has just come into view can't be hit before it is drawn: there is only the list itself.
        return FindHit(new(nearest, middle.Z)) is { } hit && (nearest == middle.AsVector2() ? hit == list.Viewport.Node : hit.FindAbove<ScrollRect>() == list);
    }

    /// <summary>Whether nothing covers the middle of a list but what it shows.</summary>
    public static bool IsInFront(this ScrollRect list) => FindHit(MiddleOf(list))?.FindAbove<ScrollRect>() == list;

    /// <summary>The panel that a pointer would find in the middle of this.</summary>
    public static AbstractUiPanel? FindPanelInFront(this UiComponent part) => FindHit(MiddleOf(part))?.FindAbove<AbstractUiPanel>();

    static Vector3 MiddleOf(UiComponent part) => part.Node.TransformPoint(new Vector3(part.Rect.Rect.Center, 0));

    static Node? FindHit(Vector3 place)
    {
        if (EventSystem.Current is not { } events) return null;
        events.RaycastAll(new PointerEventData(events) { Position = UiScreen.ToScreen(place) }, s_hits);
        var hit = s_hits.Count > 0 ? s_hits[0].Node : null;
        s_hits.Clear();
        return hit;
    }
}
