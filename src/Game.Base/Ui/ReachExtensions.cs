using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

static class ReachExtensions
{
    static readonly List<RaycastResult> s_hits = [];

    /// <summary>Whether a pointer would find this: not covered, not off the screen, not closed to input.</summary>
    public static bool IsWithinReach(this UiComponent part)
    {
        if (EventSystem.Current is not { } events) return false;
        var middle = part.Node.TransformPoint(new Vector3(part.Rect.Rect.Center, 0));
        events.RaycastAll(new PointerEventData(events) { Position = UiScreen.ToScreen(middle) }, s_hits);
        var isFound = s_hits.Count > 0 && s_hits[0].Node == part.Node;
        s_hits.Clear();
        return isFound;
    }
}
