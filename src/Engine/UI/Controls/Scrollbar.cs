using System.Numerics;
using Zarnock.Engine.Input;

namespace Zarnock.Engine.UI;

/// <summary>Shows which part of something long is in view, and lets the player drag it.</summary>
public sealed class Scrollbar : Selectable, IPotentialDragHandler, IDragHandler
{
    float m_value, m_size = 0.2f;
    BarDirection m_direction;
    UiRect? m_handle;
    float m_grip;

    public event Action<float>? ValueChanged;

    /// <summary>0 at the start, 1 at the end.</summary>
    public float Value
    {
        get => m_value;
        set
        {
            if (SetWithoutNotice(value)) ValueChanged?.Invoke(m_value);
        }
    }

    /// <summary>The share of the whole that is in view.</summary>
    public float Size
    {
        get => m_size;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (m_size == value) return;
            m_size = value;
            ShowValue();
        }
    }

    public BarDirection Direction
    {
        get => m_direction;
        set
        {
            m_direction = value;
            ShowValue();
        }
    }

    /// <summary>Its parent is the way that it can go.</summary>
    public UiRect? Handle
    {
        get => m_handle;
        set
        {
            m_handle = value;
            ShowValue();
        }
    }

    /// <returns>Whether the value is a new one.</returns>
    public bool SetWithoutNotice(float value)
    {
        value = Math.Clamp(value, 0, 1);
        if (m_value == value) return false;
        m_value = value;
        ShowValue();
        return true;
    }

    public override void OnPointerDown(PointerEventData data)
    {
        if (!CanDrag(data) || m_handle is not { } handle) return;
        base.OnPointerDown(data);
        var axis = m_direction.Axis();
        var isCaught = handle.Contains(data.Position);
        m_grip = isCaught && handle.TryGetLocalPoint(data.Position, out var local) ? local[axis] - handle.Rect.Position[axis] : handle.Size[axis] / 2;
        if (!isCaught) MoveTo(data.Position);
    }

    public void OnPotentialDrag(PointerEventData data) => data.UsesDragThreshold = false;

    public void OnDrag(PointerEventData data)
    {
        if (CanDrag(data)) MoveTo(data.Position);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    bool CanDrag(PointerEventData data) => IsActiveAndEnabled && CanInteract && data.Button == PointerButton.Primary;

    void MoveTo(Vector2 screen)
    {
        if (m_handle?.Node.Parent?.Rect is not { } area) return;
        if (m_direction.TryGetShare(area, screen, area.Size[m_direction.Axis()] * (1 - m_size), m_grip, out var share)) Value = share;
    }

    void ShowValue()
    {
        var start = m_value * (1 - m_size);
        if (m_handle is not null) m_direction.Anchor(m_handle, start, start + m_size);
    }
}
