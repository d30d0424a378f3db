using System.Numerics;
using Zarnock.Engine.Input;

namespace Zarnock.Engine.UI;

/// <summary>A control that sets a number, or just shows it when it is not interactable.</summary>
public sealed class Slider : Selectable, IPotentialDragHandler, IDragHandler
{
    float m_value, m_min, m_max = 1;
    bool m_isWhole;
    BarDirection m_direction;
    UiRect? m_fill, m_handle;
    Vector2 m_grip;

    public event Action<float>? ValueChanged;

    public float Value
    {
        get => m_value;
        set
        {
            if (SetWithoutNotice(value)) ValueChanged?.Invoke(m_value);
        }
    }

    public float Min
    {
        get => m_min;
        set
        {
            m_min = value;
            Value = m_value;
            ShowValue();
        }
    }

    public float Max
    {
        get => m_max;
        set
        {
            m_max = value;
            Value = m_value;
            ShowValue();
        }
    }

    /// <summary>Lets the slider rest on whole numbers only.</summary>
    public bool IsWhole
    {
        get => m_isWhole;
        set
        {
            m_isWhole = value;
            Value = m_value;
        }
    }

    /// <summary>The value as a share of the way from <see cref="Min"/> to <see cref="Max"/>.</summary>
    public float NormalizedValue
    {
        get => m_max == m_min ? 0 : Math.Clamp((m_value - m_min) / (m_max - m_min), 0, 1);
        set => Value = m_min + (m_max - m_min) * value;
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

    /// <summary>Reaches from the start of its parent to the value.</summary>
    public UiRect? Fill
    {
        get => m_fill;
        set
        {
            m_fill = value;
            ShowValue();
        }
    }

    /// <summary>Stands at the value; its parent is the way that it can go.</summary>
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
        value = Math.Clamp(value, Math.Min(m_min, m_max), Math.Max(m_min, m_max));
        if (m_isWhole) value = MathF.Round(value);
        if (m_value == value) return false;
        m_value = value;
        ShowValue();
        return true;
    }

    public override void OnPointerDown(PointerEventData data)
    {
        if (!CanDrag(data)) return;
        base.OnPointerDown(data);
        // Caught by its handle, the slider keeps it under the pointer as it was caught.
        m_grip = default;
        if (m_handle is not null && m_handle.Contains(data.Position)) m_handle.TryGetLocalPoint(data.Position, out m_grip);
        else MoveTo(data.Position);
    }

    public void OnPotentialDrag(PointerEventData data) => data.UsesDragThreshold = false;

    public void OnDrag(PointerEventData data)
    {
        if (CanDrag(data)) MoveTo(data.Position);
    }

    public override void OnMove(AxisEventData data)
    {
        var isAlong = (data.Direction is MoveDirection.Left or MoveDirection.Right) == (m_direction.Axis() == 0);
        if (!IsActiveAndEnabled || !CanInteract || !isAlong || data.Direction >= MoveDirection.None)
        {
            base.OnMove(data);
            return;
        }
        var grows = (data.Direction is MoveDirection.Right or MoveDirection.Up) != m_direction.IsReversed();
        Value += (grows ? 1 : -1) * (m_isWhole ? 1 : (m_max - m_min) / 10);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    bool CanDrag(PointerEventData data) => IsActiveAndEnabled && CanInteract && data.Button == PointerButton.Primary;

    void MoveTo(Vector2 screen)
    {
        var area = (m_handle ?? m_fill)?.Node.Parent?.Rect ?? Rect;
        var axis = m_direction.Axis();
        if (m_direction.TryGetShare(area, screen, area.Size[axis], m_grip[axis], out var share)) NormalizedValue = share;
    }

    void ShowValue()
    {
        var share = NormalizedValue;
        if (m_fill is not null)
        {
            m_direction.Anchor(m_fill, 0, share);
            // One that is as wide as its round ends would still be seen.
            if (m_fill.IsAttached) m_fill.Node.GetComponent<Graphic>()?.Enabled = share > 0;
        }
        if (m_handle is not null) m_direction.Anchor(m_handle, share, share);
    }
}
