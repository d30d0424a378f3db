/*
 * Turns the movement, press and release of one pointer into calls to the handlers of nodes, sent
 * through the event system. One data object carries the state from call to call. Position and
 * raycast must be current before hovering and pressing are worked out, since both a press and a
 * release take their target from the last raycast. A press then becomes either a click or, once it
 * has moved far enough, a drag that may end in a drop.
 */
using System.Numerics;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>Follows one finger or mouse button from press to release and tells the nodes under it.</summary>
sealed class PointerTracker
{
    /// <summary>The longest pause within a double click, in seconds.</summary>
    const float MultiClickInterval = 0.3f;

    readonly EventSystem m_events;
    readonly List<RaycastResult> m_hits = [];
    readonly List<Node> m_left = [];
    /// <summary>
    /// Outlives the press, unlike the nodes in the data, so that the next press can tell whether it
    /// repeats this one.
    /// </summary>
    Node? m_lastClicked;
    bool m_isPressed;

    public PointerTracker(EventSystem events, int id, PointerButton button)
    {
        m_events = events;
        Data = new PointerEventData(events) { PointerId = id, Button = button };
    }

    public PointerEventData Data { get; }

    static double Now => GameHost.Current.Time.UnscaledNow;

    /// <summary>Puts the pointer somewhere without a movement.</summary>
    public void Place(Vector2 position) => Data.Position = position;

    public void Move(Vector2 position, PointerContact contact)
    {
        Data.Reset();
        Data.Frame = GameHost.Current.Time.Frame;
        // Taken before the position is overwritten, or it would be zero.
        Data.Delta = position - Data.Position;
        Data.Position = position;
        Data.Pressure = contact.Pressure;
        Data.Radius = contact.Radius;
        Data.IsPen = contact.IsPen;
        // Maps a tilt of -1 to 0, 0 to a quarter turn and 1 to a half turn, in radians.
        Data.AltitudeAngle = contact.IsPen ? (contact.Tilt.Y + 1) * MathF.PI / 2 : 0;
        Data.AzimuthAngle = contact.IsPen ? (contact.Tilt.X + 1) * MathF.PI / 2 : 0;
        Data.Twist = contact.Twist * MathF.Tau;
    }

    /// <summary>Takes over where another button of the same mouse is.</summary>
    public void Follow(PointerTracker mouse)
    {
        Data.Reset();
        (Data.Frame, Data.IsPen) = (mouse.Data.Frame, mouse.Data.IsPen);
        (Data.Position, Data.Delta, Data.ScrollDelta) = (mouse.Data.Position, mouse.Data.Delta, mouse.Data.ScrollDelta);
        (Data.CurrentRaycast, Data.EnteredNode) = (mouse.Data.CurrentRaycast, mouse.Data.EnteredNode);
    }

    public void Raycast()
    {
        m_events.RaycastAll(Data, m_hits);
        // With no hit the default result has a null node, which later reads as nothing under the
        // pointer.
        Data.CurrentRaycast = m_hits.Count > 0 ? m_hits[0] : default;
        m_hits.Clear();
    }

    /// <summary>Tells the nodes that the pointer left, then those it came to or moved over.</summary>
    public void Hover(Node? target, bool withParents)
    {
        var hovered = Data.Hovered;
        // A target that is gone also comes through here, so that the nodes hovered before are told
        // of the exit. Going from button A to button B in panel P, with parents, turns A, P into
        // B, P: A hears an exit, B an enter, and P neither.
        if (target != Data.EnteredNode || !EngineObject.Exists(target))
        {
            m_left.AddRange(hovered);
            hovered.Clear();
            for (var node = target; EngineObject.Exists(node); node = withParents ? node.Parent : null) hovered.Add(node);
            Data.EnteredNode = target;
            foreach (var node in m_left)
                if (!hovered.Contains(node)) EventSystem.Execute(node, Data, EventKind.PointerExit);
            // A handler may take the pointer away while it is being told.
            for (var i = 0; i < hovered.Count; i++)
                if (!m_left.Contains(hovered[i])) EventSystem.Execute(hovered[i], Data, EventKind.PointerEnter);
            m_left.Clear();
        }
        else if (Data.Delta != default)
        {
            for (var i = 0; i < hovered.Count; i++) EventSystem.Execute(hovered[i], Data, EventKind.PointerMove);
        }
    }

    /// <summary>
    /// A press and a release may come in one call, which then sends both. A release without a press
    /// before it does nothing.
    /// </summary>
    public void Apply(bool wentDown, bool wentUp)
    {
        if (wentDown) Press();
        else if (m_isPressed) Drag();
        if (wentUp && m_isPressed) Release();
    }

    /// <summary>Ends a press without a click or a drop.</summary>
    public void Cancel()
    {
        if (!m_isPressed) return;
        Data.IsEligibleForClick = false;
        EventSystem.Execute(Data.PressNode, Data, EventKind.PointerUp);
        EndDrag();
        EndPress();
    }

    void Press()
    {
        var target = Data.CurrentRaycast.Node;
        m_isPressed = true;
        Data.IsEligibleForClick = true;
        Data.IsDragging = false;
        Data.UsesDragThreshold = true;
        // Movement up to the press is no part of a drag.
        Data.Delta = default;
        Data.PressPosition = Data.Position;
        Data.PressRaycast = Data.CurrentRaycast;
        Data.RawPressNode = target;
        Data.ClickNode = EventSystem.FindHandler(target, EventKind.PointerClick);

        var selectable = EventSystem.FindHandler(target, EventKind.Select);
        // Pressing anything outside the selected node's own selectable, even empty space, clears
        // the selection before the press is told.
        if (selectable != m_events.SelectedNode) m_events.Select(null, Data);

        var clicked = Data.ClickNode ?? target;
        // The time runs from the last click's release, or from the last press if no click
        // followed. After a click at 1.0 s, a press on the same node at 1.2 s counts 2, one at 1.4
        // s starts again at 1.
        var isRepeated = clicked is not null && clicked == m_lastClicked && Now - Data.ClickTime <= MultiClickInterval;
        Data.ClickCount = isRepeated ? Data.ClickCount + 1 : 1;
        Data.ClickTime = Now;
        m_lastClicked = clicked;

        // If nobody handles the press itself, the click handler takes its place and so still gets
        // the release.
        Data.PressNode = EventSystem.ExecuteUpward(target, Data, EventKind.PointerDown) ?? Data.ClickNode;
        Data.DragNode = EventSystem.FindHandler(target, EventKind.Drag);
        // Comes after the threshold flag was set, so a handler can switch it off here for this
        // press.
        EventSystem.Execute(Data.DragNode, Data, EventKind.PotentialDrag);
    }

    void Drag()
    {
        if (Data.Delta == default || !EngineObject.Exists(Data.DragNode)) return;
        if (!Data.IsDragging)
        {
            float threshold = m_events.DragThreshold;
            // Compares squares to spare the root: with a threshold of 10, a move by (6, 8) gives
            // 100, which is not below 100, and the drag begins.
            if (Data.UsesDragThreshold && Vector2.DistanceSquared(Data.PressPosition, Data.Position) < threshold * threshold) return;
            Data.IsDragging = true;
            Data.IsEligibleForClick = false;
            EventSystem.Execute(Data.DragNode, Data, EventKind.BeginDrag);
        }
        // Dragging something else than what was pressed, as a list by one of its buttons, lets go of the button.
        if (Data.PressNode != Data.DragNode)
        {
            EventSystem.Execute(Data.PressNode, Data, EventKind.PointerUp);
            Data.PressNode = Data.RawPressNode = null;
        }
        EventSystem.Execute(Data.DragNode, Data, EventKind.Drag);
    }

    void Release()
    {
        var target = Data.CurrentRaycast.Node;
        EventSystem.Execute(Data.PressNode, Data, EventKind.PointerUp);
        // The handler is searched again from the node under the release, so pressing a button's
        // label and releasing on its edge is still a click.
        if (Data.IsEligibleForClick && Data.ClickNode is not null && Data.ClickNode == EventSystem.FindHandler(target, EventKind.PointerClick))
        {
            Data.ClickTime = Now;
            EventSystem.Execute(Data.ClickNode, Data, EventKind.PointerClick);
        }
        else if (Data.IsDragging) EventSystem.ExecuteUpward(target, Data, EventKind.Drop);
        EndDrag();
        EndPress();
    }

    void EndDrag()
    {
        // The drag node must still be set here, and only a drag that really began is told of its
        // end.
        if (Data.IsDragging) EventSystem.Execute(Data.DragNode, Data, EventKind.EndDrag);
        Data.IsDragging = false;
        Data.DragNode = null;
    }

    /// <summary>
    /// Leaves click time and count alone, since the next press reads them.
    /// </summary>
    void EndPress()
    {
        m_isPressed = false;
        Data.IsEligibleForClick = false;
        Data.PressNode = Data.RawPressNode = Data.ClickNode = null;
    }
}
