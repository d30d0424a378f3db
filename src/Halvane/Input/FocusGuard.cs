using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>A press on this node or below it doesn't end a selection or an editing session: for toolbars, menus and handles.</summary>
public sealed class FocusGuard : Component
{
    /// <summary>Only the topmost thing under the pointer counts.</summary>
    public static bool PointerIsOverGuarded()
    {
        if (EventSystem.Current is not { } events) return false;
        var hits = new List<RaycastResult>();
        events.RaycastAll(new(events) { Position = InputUtils.MousePosition }, hits);
        return hits is [{ Node: { } top }, ..] && top.FindAbove<FocusGuard>() is not null;
    }
}
