/*
 * Turns the input of a frame into events for nodes: keys go to the selected node, mouse and
 * fingers to what lies under them. Process takes navigation first, then fingers, then the mouse,
 * and the handlers called on the way may change the selection for the steps after them. Pointers
 * keep their trackers from frame to frame, while CancelPointers lets go of all of them when the
 * focus is lost or the module is deactivated.
 */
using System.Numerics;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Input;

/// <summary>The standard module: mouse, fingers and keys, each event to the topmost node under the pointer.</summary>
public sealed class StandaloneInputModule : InputModule
{
    /// <summary>
    /// A tracker's place in its list gives its pointer id: buttons 0, 1 and 2 have the ids -1, -2
    /// and -3, and a finger's id is its index.
    /// </summary>
    readonly List<PointerTracker> m_buttons = [], m_fingers = [];
    /// <summary>
    /// Indexed by finger; null until a touch is seen to begin, and again once it ends. The tracker
    /// itself stays in m_fingers for the next touch.
    /// </summary>
    readonly PointerTracker?[] m_active = new PointerTracker?[10];
    EventData? m_data;
    Vector2 m_lastMove;
    double m_nextMove;

    /// <summary>How often a held direction moves on in a second, once it has begun to repeat.</summary>
    public float InputActionsPerSecond { get; set; } = 10;

    /// <summary>How long a direction is held before it repeats, in seconds.</summary>
    public float RepeatDelay { get; set; } = 0.5f;

    public override void Process()
    {
        if (EventSystem is not { } events) return;
        if (!events.HasFocus)
        {
            CancelPointers();
            return;
        }
        Navigate(events);
        ProcessFingers(events);
        // While a finger is down, the mouse is wherever it was left, and lets go: nobody would see its button come up.
        if (Input.HasMouse && Input.Touches.Count == 0) ProcessMouse(events);
        else foreach (var button in m_buttons) button.Cancel();
    }

    public override void Activate()
    {
        if (EventSystem is { } events && !Exists(events.SelectedNode)) events.Select(events.FirstSelected);
    }

    public override void Deactivate()
    {
        CancelPointers();
        EventSystem?.Select(null);
    }

    public override bool IsPointerOverNode(int pointerId)
    {
        // The id of any mouse button is answered with the node of the first, as that one alone
        // hovers in ProcessMouse. Until the mouse has been processed once the list is empty, and a
        // negative id gives false.
        foreach (var button in m_buttons)
            if (button.Data.PointerId == pointerId) return Exists(m_buttons[0].Data.EnteredNode);
        return pointerId >= 0 && pointerId < m_active.Length && Exists(m_active[pointerId]?.Data.EnteredNode);
    }

    void ProcessMouse(EventSystem events)
    {
        while (m_buttons.Count < 3) m_buttons.Add(new PointerTracker(events, -1 - m_buttons.Count, (PointerButton)m_buttons.Count));
        var mouse = m_buttons[0];
        mouse.Move(Input.MousePosition, Input.MouseContact);
        mouse.Data.ScrollDelta = Input.ScrollDelta;
        mouse.Raycast();
        mouse.Hover(mouse.Data.CurrentRaycast.Node, SendsHoverToParents);
        if (Input.ScrollDelta != default) EventSystem.ExecuteUpward(mouse.Data.CurrentRaycast.Node, mouse.Data, EventKind.Scroll);
        foreach (var button in m_buttons)
        {
            if (button != mouse) button.Follow(mouse);
            button.Apply(Input.WentDown(button.Data.Button), Input.WentUp(button.Data.Button));
        }
    }

    void ProcessFingers(EventSystem events)
    {
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            if (touch.Finger >= m_active.Length) continue;
            // By reference, so that assigning finger below fills or empties the slot in the array.
            ref var finger = ref m_active[touch.Finger];
            if (finger is null)
            {
                // A finger still down after CancelPointers has emptied its slot is ignored until
                // it lifts and touches again.
                if (touch.Phase is not TouchPhase.Began) continue;
                while (m_fingers.Count <= touch.Finger) m_fingers.Add(new PointerTracker(events, m_fingers.Count, PointerButton.Primary));
                finger = m_fingers[touch.Finger];
                finger.Place(touch.Position);
            }
            finger.Move(touch.Position, touch.Contact);
            if (touch.Phase is TouchPhase.Canceled) finger.Cancel();
            else
            {
                finger.Raycast();
                finger.Hover(finger.Data.CurrentRaycast.Node, SendsHoverToParents);
                finger.Apply(touch.Phase is TouchPhase.Began, touch.Phase is TouchPhase.Ended);
            }
            if (touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled)) continue;
            finger.Hover(null, SendsHoverToParents);
            finger = null;
        }
    }

    void CancelPointers()
    {
        foreach (var button in m_buttons)
        {
            button.Cancel();
            button.Hover(null, SendsHoverToParents);
        }
        foreach (ref var finger in m_active.AsSpan())
        {
            finger?.Cancel();
            finger?.Hover(null, SendsHoverToParents);
            finger = null;
        }
    }

    void Navigate(EventSystem events)
    {
        var data = m_data ??= new EventData(events);
        data.Reset();
        EventSystem.Execute(events.SelectedNode, data, EventKind.UpdateSelected);
        // A selected node that uses up its update event, as one that takes the keys itself may do,
        // gets no navigation in this frame.
        if (data.IsUsed || !events.SendsNavigation) return;
        Move(events, Input.Navigation);
        if (Input.TabDirection is not MoveDirection.None and var tab) FollowTab(events, new(events) { Direction = tab });
        // Cancel and Submit share one data object, so a handler that uses the first keeps the
        // second from being sent. Move and tab have their own and block neither.
        if (Input.CancelWentDown) EventSystem.Execute(events.SelectedNode, data, EventKind.Cancel);
        if (Input.PressWentDown && !data.IsUsed) EventSystem.Execute(events.SelectedNode, data, EventKind.Submit);
    }

    static void FollowTab(EventSystem events, AxisEventData tab)
    {
        if (FindBeginning(events, tab.Direction) is { } first) events.Select(first.Node, tab);
        else EventSystem.Execute(events.SelectedNode, tab, EventKind.Move);
    }

    /// <summary>Moves at once when a direction is new, and then again and again while it is held.</summary>
    void Move(EventSystem events, Vector2 move)
    {
        var (last, now) = (m_lastMove, GameHost.Current.Time.UnscaledNow);
        m_lastMove = move;
        if (move == default) return;
        // A turn of 90 degrees or more counts as new: from (1, 0) to (0, 1) the product is 0 and
        // moves at once, but to (1, 1) it is 1 and only goes on repeating.
        var isNew = last == default || Vector2.Dot(last, move) <= 0;
        if (!isNew && now < m_nextMove) return;
        // With the defaults, a direction held from second 0 moves at 0, 0.5, 0.6 and so on, each
        // at the first frame not before that time. The lower bound keeps a rate of 0 from dividing
        // by zero.
        m_nextMove = now + (isNew ? RepeatDelay : 1 / MathF.Max(InputActionsPerSecond, 0.01f));
        var data = new AxisEventData(events) { Move = move, Direction = AxisEventData.DirectionOf(move, deadZone: 0.5f) };
        EventSystem.Execute(events.SelectedNode, data, EventKind.Move);
    }
}
