using System.Numerics;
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

    readonly List<RaycastResult> m_hits = [];
    (double Time, Vector2 Place, int? Pressed) m_last = (double.NegativeInfinity, default, null);

    /// <summary>Asked once for each event, in their order.</summary>
    public bool HasLostItsTarget(InputEvent input)
    {
        if (input is not ({ Kind: InputEventKind.MouseDown, Button: PointerButton.Primary } or { Kind: InputEventKind.TouchDown })) return false;
        if (EventSystem.Current is not { } events) return false;
        events.RaycastAll(new PointerEventData(events) { Position = input.Position }, m_hits);
        var pressed = m_hits.Count == 0 ? null : EventSystem.FindHandler(m_hits[0].Node, EventKind.PointerClick)?.InstanceId;
        m_hits.Clear();
        var now = GameHost.Current.Time.UnscaledNow;
        if (m_last.Pressed is { } meant && meant != pressed && now - m_last.Time < Seconds && Vector2.Distance(input.Position, m_last.Place) < events.DragThreshold) return true;
        m_last = (now, input.Position, pressed);
        return false;
    }
}
