using System.Numerics;
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// The second half of a double click was meant for what the first has pressed. Nobody can have seen yet what lies there in its place, be it the
/// cross of the popup that has just come or a button behind the screen that has gone.
/// </summary>
sealed class DoubleClicks
{
    /// <summary>From press to press.</summary>
    const double Seconds = 0.4;

    /// <summary>A finger comes down beside where it was, by so many points.</summary>
    const float FingerSlop = 40;

    readonly List<RaycastResult> m_hits = [];
    (double Time, Vector2 Place, int? Pressed) m_last = (double.NegativeInfinity, default, null);

    /// <summary>Asked once for each event, in their order.</summary>
    public bool HasLostItsTarget(InputEvent input)
    {
        var (isTouch, isEnd) = (input.Kind is InputEventKind.TouchDown or InputEventKind.TouchUp, input.Kind is InputEventKind.MouseUp or InputEventKind.TouchUp);
        if (!isTouch && input is not { Kind: InputEventKind.MouseDown or InputEventKind.MouseUp, Button: PointerButton.Primary }) return false;
        if (EventSystem.Current is not { } events) return false;
        var now = GameHost.Current.Time.UnscaledNow;
        var isNear = Vector2.Distance(input.Position, m_last.Place) < (isTouch ? GestureMetrics.SlopPx(FingerSlop, canvas: null) : events.DragThreshold);
        if (isEnd)
        {
            // A stroke is no click. The next one may begin at the same place, where the list has moved on.
            if (!isNear) m_last.Pressed = null;
            return false;
        }
        // What is still there was left for its neighbour: so are the keys of who types with two fingers.
        if (m_last.Pressed is { } meant && now - m_last.Time < Seconds && isNear && FindPressed(m_last.Place) != meant) return true;
        m_last = (now, input.Position, FindPressed(input.Position));
        return false;

        int? FindPressed(Vector2 place)
        {
            events.RaycastAll(new PointerEventData(events) { Position = place }, m_hits);
            var pressed = m_hits.Count == 0 ? null : EventSystem.FindHandler(m_hits[0].Node, EventKind.PointerClick)?.InstanceId;
            m_hits.Clear();
            return pressed;
        }
    }
}
