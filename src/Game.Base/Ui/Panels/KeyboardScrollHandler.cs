using System.Numerics;
using Halvane;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Page Up, Page Down, Home and End scroll the list that the keys are in or, while nothing is chosen, the one in front of the player.</summary>
public sealed class KeyboardScrollHandler(UIManager uiManager) : ITickable
{
    /// <summary>The share of the view that stays in view when a page is turned, so that the eye finds its place again.</summary>
    const float Kept = 0.1f;

    public void Tick()
    {
        var input = InputState.Current;
        var pages = input.WentDown(Key.PageDown) ? -1 : input.WentDown(Key.PageUp) ? 1
            : input.WentDown(Key.End) ? float.NegativeInfinity : input.WentDown(Key.Home) ? float.PositiveInfinity : 0;
        // In a field these keys are the field's.
        if (pages == 0 || GlyphoraEditable.ActiveEditor is not null || EventSystem.Current is not { } events) return;
        var chosen = events.SelectedNode?.GetComponent<Selectable>();
        if (chosen?.Node.FindAbove<ScrollRect>() is { } own && HasMore(own)) Scroll(own, pages, events, chosen);
        else if (uiManager.m_layersRoot.FindAllBelow<ScrollRect>().Find(static list => HasMore(list) && list.IsInFront()) is { } list) Scroll(list, pages);
    }

    static bool HasMore(ScrollRect list) => list.IsVertical && list.Content?.Height > list.Viewport.Height;

    static void Scroll(ScrollRect list, float pages)
    {
        var hidden = list.Content!.Height - list.Viewport.Height;
        list.VerticalPosition = Math.Clamp(list.VerticalPosition + pages * (1 - Kept) * list.Viewport.Height / hidden, 0, 1);
    }

    /// <summary>What was chosen is out of view then: in its place there is something else.</summary>
    static void Scroll(ScrollRect list, float pages, EventSystem events, Selectable chosen)
    {
        var place = chosen.Rect.GetBounds().Center;
        Scroll(list, pages);
        var near = Selectable.All.Where(other => other.Node.FindAbove<ScrollRect>() == list && events.CanNavigateTo?.Invoke(other.Node) != false);
        events.Select(near.MinBy(other => Vector2.DistanceSquared(other.Rect.GetBounds().Center, place))?.Node);
    }
}
