using System.Numerics;
using Zarnock.Engine.Input;

namespace Zarnock.Engine.UI;

/// <summary>Shows which part of something long is in view, and lets the player drag it. Keys pass it by: they scroll what they lead to.</summary>
public sealed class Scrollbar : Selectable, IPotentialDragHandler, IDragHandler
{
    /// <summary>However little is in view, the handle can be seen and caught: it has this length, or this share of a short way.</summary>
    const float LeastLength = 48, LeastShare = 0.25f;

    float m_value, m_size = 0.2f;
    BarDirection m_direction;
    UiRect? m_handle;
    float m_grip;

    public Scrollbar() => Navigation = new(NavigationMode.None);

    public event Action<float>? ValueChanged;

    /// <summary>From 0 to 1 as <see cref="Direction"/> goes: with <see cref="BarDirection.BottomToTop"/>, 0 is at the bottom.</summary>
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

    /// <summary>For who scrolls something by the bar: what of it lies to the left of the view, or below, as a value; and back. 0 to 1.</summary>
    public float Turn(float share) => m_direction.IsReversed() ? 1 - share : share;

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
        if (GetComponent<Graphic>() is null) Node.Add(new Way());
        ShowValue();
    }

    protected override void OnRectSizeChanged() => ShowValue();

    bool CanDrag(PointerEventData data) => IsActiveAndEnabled && CanInteract && data.Button == PointerButton.Primary;

    void MoveTo(Vector2 screen)
    {
        if (m_handle?.Node.Parent?.Rect is not { } area) return;
        if (m_direction.TryGetShare(area, screen, area.Size[m_direction.Axis()] * (1 - HandleShare), m_grip, out var share)) Value = share;
    }

    /// <summary>The share of its way that the handle takes.</summary>
    float HandleShare => m_handle?.ParentSize[m_direction.Axis()] is > 0 and var way ? Math.Max(m_size, Math.Min(LeastLength / way, LeastShare)) : m_size;

    void ShowValue()
    {
        if (m_handle is null) return;
        var (length, start) = (HandleShare, m_value * (1 - HandleShare));
        m_direction.Anchor(m_handle, start, start + length);
    }

    /// <summary>Catches a press beside the handle, where nothing is drawn: it would go to what lies below the bar.</summary>
    sealed class Way : Graphic
    {
        public override bool IsHit(Vector2 screen) => GetComponent<Scrollbar>() is { IsActiveAndEnabled: true, CanInteract: true, Handle: not null };
        protected override void PopulateMesh(MeshBuilder mesh) { }
    }
}
