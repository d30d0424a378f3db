using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A press on this node or below it doesn't end a selection or an editing session: for toolbars, menus and handles. Scroll bars need none.</summary>
public sealed class FocusGuard : Component
{
    /// <summary>Only the topmost thing under the pointer counts.</summary>
    public static bool PointerIsOverGuarded()
    {
        if (EventSystem.Current is not { } events) return false;
        var hits = new List<RaycastResult>();
        events.RaycastAll(new(events) { Position = InputUtils.MousePosition }, hits);
        return hits is [{ Node: { } top }, ..] && IsGuarded(top);
    }

    /// <summary>Who scrolls goes on with what is selected.</summary>
    public static bool IsGuarded(Node node) => node.FindAbove<FocusGuard>() is not null || node.FindAbove<Scrollbar>() is not null;
}
