using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Zarnock.Game.DebugTools;

/// <summary>Tells a tap from a long press, after which the pointer drags. A pointer that slides away before that does neither.</summary>
public sealed class LongPressDragManipulator : UiComponent, IPointerDownHandler, IPointerUpHandler
{
    const double LongPressDelay = 0.5;
    const float PressMoveTolerance = 20;

    PointerEventData? m_pointer;
    Vector2 m_pressPosition, m_dragStartPosition;
    double m_pressTime;
    bool m_isDragging, m_hasLeftPressZone;

    public event Action? Tapped, DragStarted, DragEnded;

    /// <summary>How far the pointer is from where the drag began.</summary>
    public event Action<Vector2>? Dragged;

    public bool IsDragEnabled { get; set; } = true;

    Vector2 Position => UiScreen.ToWorld(m_pointer!.Position).AsVector2();
    static double Now => GameHost.Current.Time.UnscaledNow;

    public void OnPointerDown(PointerEventData data)
    {
        if (m_pointer is not null || data.Button != PointerButton.Primary) return;
        m_pointer = data;
        (m_pressPosition, m_pressTime) = (Position, Now);
    }

    public void OnPointerUp(PointerEventData data)
    {
        if (data != m_pointer) return;
        // A press that was taken away is not fit for a click any more.
        var isTap = !m_isDragging && !HasLeftPressZone() && data.IsEligibleForClick;
        ResetPress();
        if (isTap) Tapped?.Invoke();
    }

    protected override void OnUpdate()
    {
        if (m_pointer is null) return;
        if (m_isDragging)
        {
            if (m_pointer.Delta != default) Dragged?.Invoke(Position - m_dragStartPosition);
        }
        else if (!HasLeftPressZone() && IsDragEnabled && Now - m_pressTime >= LongPressDelay)
        {
            (m_isDragging, m_dragStartPosition) = (true, Position);
            DragStarted?.Invoke();
        }
    }

    protected override void OnDisabled() => ResetPress();

    bool HasLeftPressZone() => m_hasLeftPressZone |= Vector2.Distance(Position, m_pressPosition) > PressMoveTolerance;

    void ResetPress()
    {
        var wasDragging = m_isDragging;
        (m_pointer, m_isDragging, m_hasLeftPressZone) = (null, false, false);
        if (wasDragging) DragEnded?.Invoke();
    }
}
