using System.Numerics;
using Zarnock.Engine.Input;

namespace Zarnock.Game.DebugTools;

/// <summary>Taps for those who have no finger. The real pointer stays where it is.</summary>
public static class InputWithSimulateModule
{
    /// <summary>Presses, releases and clicks whatever lies uppermost at a place of the game, if anything does. In the debug console it might hit any cheat.</summary>
    public static void ClickAt(Vector2 position)
    {
        if (EventSystem.Current is not { } events) return;
        var (touch, hits) = (new PointerEventData(events) { Position = position }, new List<RaycastResult>());
        events.RaycastAll(touch, hits);
        hits.RemoveAll(static hit => hit.Node!.FindAbove<PellorDebugRuntime>() is not null);
        if (hits is not [var hit, ..]) return;
        foreach (var kind in (ReadOnlySpan<EventKind>)[EventKind.PointerDown, EventKind.PointerUp, EventKind.PointerClick]) EventSystem.ExecuteUpward(hit.Node, touch, kind);
    }
}
