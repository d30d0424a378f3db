/*
 * Turns the state of one button into press, drag, drop, click and release events for the nodes on
 * its route. RoutedPointer calls Read before Process. A button that went down makes an event for
 * each hit, a held one drags them, and one that came up releases them until the list is empty. A
 * handler may ask the module to cancel in the middle of this, so IsStopped is asked between steps;
 * presses not finished by then stay in the list, where Cancel finds and ends them.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>One button of a pointer. It has a press of its own for each thing on its route, which follows that thing until the button comes up.</summary>
sealed class PointerPresses(RoutedPointer pointer, HalvaneInputModule module, EventSystem events, PointerButton button)
{
    /// <summary>A handler is taken out of the event once it has been told of the end: none is told twice.</summary>
    readonly List<HalvanePointerEventData> presses = [];
    readonly Stack<HalvanePointerEventData> pool = [];

    /// <summary>What the last release clicked on.</summary>
    readonly Dictionary<Node, (double Time, int Count)> clicks = [];
    bool wentDown, wentUp;

    public PointerButton Button => button;
    public PointerRoutingChannel Channel => PointerRoutingChannel.Primary + (byte)button;
    public bool IsHeld { get; private set; }
    public bool IsInvolved => IsHeld || wentDown || wentUp;

    bool IsStopped => module.CancelRequested;

    public void Read(bool isHeld, bool isPressed, bool isReleased) => (IsHeld, wentDown, wentUp) = (isHeld, isPressed, isReleased);

    public void Process(List<RaycastResult> route)
    {
        if (wentDown) Press(route);
        // A press and a release in one frame both run, in this order and without a drag. The loop
        // ends because Finish takes the first press off the list.
        if (wentUp)
        {
            while (presses.Count > 0 && !IsStopped) Release(Follow(presses[0], route), route);
        }
        else if (!wentDown)
        {
            for (var i = 0; i < presses.Count && !IsStopped; i++) Drag(Follow(presses[i], route));
        }
    }

    public void Cancel()
    {
        // BuildRoute does this for Process, but here no route is built. The loop doesn't ask
        // IsStopped, as presses must end even while a cancel is requested.
        module.ResetDispatch();
        while (presses is [var press, ..])
        {
            (press.Canceled, press.IsEligibleForClick) = (true, false);
            SendUp(press);
            Finish(press);
        }
        clicks.Clear();
        IsHeld = wentDown = wentUp = false;
    }

    void Press(List<RaycastResult> route)
    {
        foreach (var hit in route)
            if (!IsStopped && EngineObject.Exists(hit.Node) && !IsPressed(hit.Node)) Press(hit, hit.Node);
        if (route.Count == 0 && button is PointerButton.Primary && module.DeselectOnBackgroundClick) events.Select(null, pointer.Probe());
        // Cleared only after the presses above have read it. Clicks on A, on an unrelated B and on
        // A again thus count 1 each.
        clicks.Clear();
    }

    void Press(in RaycastResult hit, Node origin)
    {
        var press = pointer.Populate(pool.TryPop(out var spare) ? spare : new(events), button, hit);
        // Listed before a handler can run, so that Cancel finds it if one asks for that.
        presses.Add(press);
        (press.PressRaycast, press.PressPosition, press.Delta, press.RawPressNode) = (hit, press.Position, Vector2.Zero, origin);
        (press.IsEligibleForClick, press.UsesDragThreshold) = (true, true);
        (press.ClickNode, press.DragNode) = (module.FindHandler(origin, EventKind.PointerClick), module.FindHandler(origin, EventKind.Drag));

        var hasClicked = clicks.TryGetValue(origin, out var last) || press.ClickNode is not null && clicks.TryGetValue(press.ClickNode, out last);
        press.ClickTime = HalvaneInputModule.Now;
        // The time runs from the last release to this press. With an interval of 0.3, a release at
        // 10.0 with count 1 and a press at 10.2 give 2, while a press at 10.4 gives 1.
        press.ClickCount = hasClicked && press.ClickTime - last.Time <= module.MultiClickInterval ? last.Count + 1 : 1;

        // What only looks on from beneath must not undo the selection that the press has just made above it.
        var selectable = module.FindHandler(origin, EventKind.Select);
        if (button is PointerButton.Primary && !IsSelectionPressed() && (selectable is not null || module.DeselectOnBackgroundClick)) events.Select(null, press);
        if (IsStopped) return;

        // Where nothing handles the press, the click node stands in, and SendUp then sends
        // PointerUp to it.
        press.PressNode = module.FindHandler(origin, EventKind.PointerDown) ?? press.ClickNode;
        module.ExecuteOnce(press.PressNode, press, EventKind.PointerDown);
        if (!IsStopped) module.ExecuteOnce(press.DragNode, press, EventKind.PotentialDrag);
    }

    bool IsPressed(Node origin)
    {
        foreach (var press in presses)
            if (press.RawPressNode == origin) return true;
        return false;
    }

    bool IsSelectionPressed()
    {
        // The new press is already in the list. With nothing selected and no select handler, null
        // equals null and nothing is deselected.
        foreach (var press in presses)
            if (module.FindHandler(press.RawPressNode, EventKind.Select) == events.SelectedNode) return true;
        return false;
    }

    /// <summary>A press sees its own hit for as long as that is on the route, and else the topmost.</summary>
    HalvanePointerEventData Follow(HalvanePointerEventData press, List<RaycastResult> route)
    {
        foreach (var hit in route)
            if (hit.Node == press.RawPressNode) return pointer.Populate(press, button, hit);
        return pointer.Populate(press, button, route.Count > 0 ? route[0] : default);
    }

    void Drag(HalvanePointerEventData press)
    {
        if (!EngineObject.Exists(press.DragNode) || press.Delta == Vector2.Zero) return;
        if (!press.IsDragging)
        {
            // Measured from where the press began, not from the last frame: with a threshold of
            // 10, two moves of 6 the same way begin the drag at 12.
            if (press.UsesDragThreshold && Vector2.Distance(press.PressPosition, press.Position) < events.DragThreshold) return;
            (press.IsDragging, press.IsEligibleForClick) = (true, false);
            module.ExecuteOnce(press.DragNode, press, EventKind.BeginDrag);
            // Dragging something else than what was pressed, as a list by one of its buttons, lets go of the button.
            if (press.PressNode != press.DragNode && !IsStopped) SendUp(press);
        }
        if (press.IsDragging && !IsStopped) module.ExecuteOnce(press.DragNode, press, EventKind.Drag);
    }

    void Release(HalvanePointerEventData press, List<RaycastResult> route)
    {
        SendUp(press);
        if (IsStopped) return;
        // Populate overwrites the event's hit for each drop, so its own is kept here and put back
        // before EndDrag.
        var current = press.CurrentRaycast;
        if (press.IsDragging)
        {
            foreach (var hit in route)
            {
                module.ExecuteHierarchy(hit.Node, pointer.Populate(press, button, hit), EventKind.Drop);
                if (IsStopped) return;
            }
            pointer.Populate(press, button, current);
        }
        else if (press.IsEligibleForClick)
        {
            var click = (HalvaneInputModule.Now, press.ClickCount);
            // The pressed node is noted even if nothing handles the click. The handler is noted
            // only if the release is still over it and ExecuteOnce returns true.
            if (current.Node is not null && current.Node == press.RawPressNode) clicks[current.Node] = click;
            if (press.ClickNode is { } target && target == EventSystem.FindHandler(current.Node, EventKind.PointerClick)
                && module.ExecuteOnce(target, press, EventKind.PointerClick)) clicks[target] = click;
        }
        Finish(press);
    }

    void SendUp(HalvanePointerEventData press)
    {
        try
        {
            module.ExecuteOnce(press.PressNode, press, EventKind.PointerUp);
        }
        finally
        {
            press.PressNode = null;
        }
    }

    void Finish(HalvanePointerEventData press)
    {
        try
        {
            if (press.IsDragging) module.ExecuteOnce(press.DragNode, press, EventKind.EndDrag);
        }
        finally
        {
            // Done even if EndDrag throws, as a press left in the list would come up again in the
            // loops of Process and Cancel. Its nodes are dropped so that the pool doesn't keep
            // them alive.
            press.IsDragging = press.IsEligibleForClick = false;
            press.DragNode = press.ClickNode = press.RawPressNode = press.EnteredNode = null;
            press.PressRaycast = press.CurrentRaycast = default;
            presses.Remove(press);
            pool.Push(press);
        }
    }
}
