using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

public enum ScrollMovement
{
    /// <summary>Anywhere.</summary>
    Free,
    /// <summary>Beyond the edges as against a spring.</summary>
    Elastic,
    /// <summary>Never beyond the edges.</summary>
    Clamped,
}

/// <summary>
/// Lets the player move content that is larger than the view by dragging, by the wheel and with scroll bars. The content may also be moved or
/// resized by anybody else: bars and listeners follow. What a list inside another can't follow moves the outer one.
/// </summary>
public class ScrollRect : UiComponent, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>Slower content, in units a second, has come to rest.</summary>
    const float Rest = 1;

    /// <summary>From this speed on, what was aimed at has gone before it is pressed.</summary>
    public const float Flight = 300;

    UiRect? m_content, m_viewport;
    Scrollbar? m_horizontalBar, m_verticalBar;
    Vector2 m_velocity, m_dragStart, m_contentStart, m_previousPosition;
    // The content's edges in the space of the viewport.
    Vector2 m_min, m_max;
    (Vector2 Min, Vector2 Max, Rect View)? m_told;
    bool m_isAtRest;
    // The drag that is under way. Another finger begins none: the content would jump from one to the other.
    PointerEventData? m_drag;
    // The list around this one, while that has the drag.
    ScrollRect? m_dragged;

    /// <summary>Raised when the content has moved or its size changed, with <see cref="NormalizedPosition"/>.</summary>
    public event Action<Vector2>? ValueChanged;

    public UiRect? Content
    {
        get => m_content;
        set
        {
            if (m_content is not null) m_content.Moved = null;
            m_content = value;
            if (value is not null) value.Moved = MarkMoved;
            MarkMoved();
        }
    }

    /// <summary>The rectangle that shows the content; the own one when none is set.</summary>
    public UiRect Viewport { get => m_viewport ?? Rect; set => m_viewport = value; }

    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; } = true;
    public ScrollMovement Movement { get; set; } = ScrollMovement.Elastic;

    /// <summary>Seconds that the content takes, about, to come back from beyond an edge.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the content goes on when it is let go.</summary>
    public bool HasInertia { get; set; } = true;

    /// <summary>The share of its speed that the content keeps in a second.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>How far a notch of the wheel moves the content.</summary>
    public float ScrollSensitivity { get; set; } = 120;

    /// <summary>In units a second.</summary>
    public Vector2 Velocity { get => m_velocity; set => m_velocity = value; }

    public Scrollbar? HorizontalBar { get => m_horizontalBar; set => Attach(ref m_horizontalBar, value, OnHorizontalBar); }
    public Scrollbar? VerticalBar { get => m_verticalBar; set => Attach(ref m_verticalBar, value, OnVerticalBar); }

    /// <summary>Hides a bar while all of the content fits into the view.</summary>
    public bool HidesIdleBars { get; set; } = true;

    /// <summary>(0, 0) shows the lower left corner of the content, (1, 1) the upper right one. Setting it leaves a direction alone that does not scroll.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set
        {
            if (IsHorizontal) SetNormalizedPosition(0, value.X);
            if (IsVertical) SetNormalizedPosition(1, value.Y);
        }
    }

    public float HorizontalPosition { get => GetNormalizedPosition(0); set => SetNormalizedPosition(0, value); }
    public float VerticalPosition { get => GetNormalizedPosition(1); set => SetNormalizedPosition(1, value); }

    /// <summary>The nearest list around a node. What opens on a layer above a list, as the options of a dropdown, is no part of it.</summary>
    public static ScrollRect? Above(Node node) =>
        node.Parent?.FindAbove<ScrollRect>() is { } list && list.Rect.DrawingCanvas == node.Rect?.DrawingCanvas ? list : null;

    public void StopMovement() => m_velocity = default;

    public void OnPotentialDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Primary) return;
        // Nobody can aim at what flies past: this press only stops it.
        if (m_velocity.Length() > Flight) data.IsEligibleForClick = false;
        m_velocity = default;
        Outer?.OnPotentialDrag(data);
    }

    public void OnBeginDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Primary || !IsActiveAndEnabled || m_content is null || m_drag is not null) return;
        var way = Vector2.Abs(data.Position - data.PressPosition);
        var axis = way.X > way.Y ? 0 : 1;
        // Content that fits gives way a little, unless the list around this one has more to show.
        m_dragged = HasMore(axis) || (axis == 0 ? IsHorizontal : IsVertical) && Outer?.HasMore(axis) != true ? null : Outer;
        if (m_dragged is not null) EventSystem.Execute(m_dragged.Node, data, EventKind.BeginDrag);
        else if (!Viewport.TryGetLocalPoint(data.Position, out m_dragStart)) return;
        m_contentStart = m_content.AnchoredPosition;
        m_drag = data;
    }

    public void OnDrag(PointerEventData data)
    {
        if (data.PointerId != m_drag?.PointerId) return;
        if (m_dragged is not null) EventSystem.Execute(m_dragged.Node, data, EventKind.Drag);
        if (!IsDragging || m_content is null || !Viewport.TryGetLocalPoint(data.Position, out var point)) return;
        Measure();
        var position = m_contentStart + point - m_dragStart;
        var beyond = BeyondEdges(position - m_content.AnchoredPosition);
        position += beyond;
        if (Movement == ScrollMovement.Elastic) position -= new Vector2(Stretched(beyond.X, Viewport.Width), Stretched(beyond.Y, Viewport.Height));
        MoveContent(position);

        // The further out, the less the content follows; a whole view is never reached.
        static float Stretched(float beyond, float view) => MathF.Sign(beyond) * view * (1 - 1 / (MathF.Abs(beyond) * 0.55f / Math.Max(view, 1) + 1));
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (data.PointerId != m_drag?.PointerId) return;
        if (m_dragged is not null) EventSystem.Execute(m_dragged.Node, data, EventKind.EndDrag);
        (m_dragged, m_drag, m_isAtRest) = (null, null, false);
    }

    public void OnScroll(PointerEventData data)
    {
        if (!IsActiveAndEnabled || m_content is null) return;
        Measure();
        var way = new Vector2(-data.ScrollDelta.X, -data.ScrollDelta.Y);
        // A plain wheel also moves what only goes sideways, unless a list around it goes up and down.
        if (IsHorizontal && !IsVertical && way.X == 0 && Outer?.HasMore(1) != true) way.X = -way.Y;
        way *= ScrollSensitivity * new Vector2(IsHorizontal ? 1 : 0, IsVertical ? 1 : 0);
        if (Movement != ScrollMovement.Free) way += BeyondEdges(way);
        if (way.Length() < 0.01f && Outer is { } outer)
        {
            EventSystem.Execute(outer.Node, data, EventKind.Scroll);
            return;
        }
        m_velocity = default;
        // A drag that is under way goes on from there.
        m_contentStart += way;
        MoveContent(m_content.AnchoredPosition + way);
    }

    /// <summary>Scrolls as little as it takes to show a part of the content and a little of what is around it.</summary>
    public void Reveal(UiRect part)
    {
        if (m_content is null || !IsContent(part.Node)) return;
        // What has just come into the list has no place yet.
        Layout.Settle(m_content);
        Measure();
        var (view, area, way) = (Viewport.Rect, part.GetBounds(Viewport.Node), Vector2.Zero);
        for (var axis = 0; axis < 2; axis++)
        {
            var (min, max) = (view.Position[axis], view.Position[axis] + view.Size[axis]);
            var room = Math.Max(Math.Min(area.Size[axis] / 2, (view.Size[axis] - area.Size[axis]) / 2), 0);
            var (toStart, toEnd) = (min + room - area.Position[axis], max - room - area.Position[axis] - area.Size[axis]);
            // What is larger than the view is shown as far as it goes.
            way[axis] = Math.Clamp(0, Math.Min(toStart, toEnd), Math.Max(toStart, toEnd));
        }
        if (way == default) return;
        m_velocity = default;
        MoveContent(m_content.AnchoredPosition + way + BeyondEdges(way));
    }

    /// <summary>Whether a node moves with the content, or is it.</summary>
    public bool IsContent(Node? node)
    {
        while (node is not null && node != m_content?.Node) node = node.Parent;
        return node is not null;
    }

    /// <summary>After the layout: the content's place and size are final for this frame.</summary>
    public override void Rebuild(CanvasStep step)
    {
        if (step != CanvasStep.PostLayout) return;
        Measure();
        ShowBar(m_horizontalBar, 0);
        ShowBar(m_verticalBar, 1);
        // Content that grows while its start is in view keeps its normalized position.
        var place = (m_min, m_max, Viewport.Rect);
        if (place == m_told) return;
        m_told = place;
        ValueChanged?.Invoke(NormalizedPosition);
    }

    /// <summary>Scrolls so that a share of what doesn't fit lies left of or below the view.</summary>
    protected virtual void SetNormalizedPosition(int axis, float value)
    {
        if (m_content is null) return;
        Layout.Settle(m_content);
        Measure();
        var view = Viewport.Rect;
        var hidden = m_max[axis] - m_min[axis] - view.Size[axis];
        // Smaller content rests by its pivot.
        if (hidden <= 0) value = m_content.Pivot[axis];
        var way = view.Position[axis] - value * hidden - m_min[axis];
        if (MathF.Abs(way) <= 0.01f) return;
        var position = m_content.AnchoredPosition;
        position[axis] += way;
        m_content.AnchoredPosition = position;
        m_velocity[axis] = 0;
    }

    protected override void OnEnabled() => MarkMoved();

    protected override void OnDisabled()
    {
        // The list around this one gets the rest directly, unless it goes too: its row may just have left the view.
        if (m_dragged?.m_drag is not null) m_drag!.DragNode = m_dragged.Node;
        (m_dragged, m_drag) = (null, null);
        m_velocity = default;
    }

    protected override void OnRectSizeChanged() => MarkMoved();

    protected override void OnLateUpdate()
    {
        if (m_content is null) return;
        var delta = GameHost.Current.Time.UnscaledDelta;
        if (delta <= 0) return;
        var position = m_content.AnchoredPosition;
        if (IsDragging)
        {
            if (HasInertia) m_velocity = Vector2.Lerp(m_velocity, (position - m_previousPosition) / delta, Math.Min(delta * 10, 1));
        }
        else if (!m_isAtRest || m_velocity != default)
        {
            Measure();
            Glide(delta);
        }
        m_previousPosition = m_content.AnchoredPosition;
    }

    bool IsDragging => m_drag is not null && m_dragged is null;

    ScrollRect? Outer => Above(Node);

    bool HasMore(int axis) => (axis == 0 ? IsHorizontal : IsVertical) && Overflows(axis);

    bool Overflows(int axis) => m_max[axis] - m_min[axis] > Viewport.Size[axis] + 0.01f;

    void MarkMoved()
    {
        m_isAtRest = false;
        if (IsAttached && IsActiveAndEnabled) CanvasUpdates.Mark(this);
    }

    void Glide(float delta)
    {
        var position = m_content!.AnchoredPosition;
        var beyond = Movement == ScrollMovement.Free ? default : BeyondEdges(default);
        for (var axis = 0; axis < 2; axis++)
        {
            if (Movement == ScrollMovement.Elastic && beyond[axis] != 0)
            {
                // A spring that comes to rest without swinging.
                var (pull, distance) = (2 / Math.Max(Elasticity, 0.001f), -beyond[axis]);
                var (way, decay) = ((m_velocity[axis] + pull * distance) * delta, MathF.Exp(-pull * delta));
                position[axis] += beyond[axis] + (distance + way) * decay;
                m_velocity[axis] = (m_velocity[axis] - pull * way) * decay;
                if (MathF.Abs(distance) < 0.1f && MathF.Abs(m_velocity[axis]) < Rest)
                {
                    position[axis] = m_content.AnchoredPosition[axis] + beyond[axis];
                    m_velocity[axis] = 0;
                }
            }
            else
            {
                m_velocity[axis] = HasInertia ? m_velocity[axis] * MathF.Pow(DecelerationRate, delta) : 0;
                if (MathF.Abs(m_velocity[axis]) < Rest) m_velocity[axis] = 0;
                position[axis] += m_velocity[axis] * delta;
            }
        }
        if (Movement == ScrollMovement.Clamped)
        {
            var back = BeyondEdges(position - m_content.AnchoredPosition);
            position += back;
            m_velocity = new(back.X == 0 ? m_velocity.X : 0, back.Y == 0 ? m_velocity.Y : 0);
        }
        m_isAtRest = beyond == default && m_velocity == default;
        MoveContent(position);
    }

    void MoveContent(Vector2 position)
    {
        var current = m_content!.AnchoredPosition;
        m_content.AnchoredPosition = new(IsHorizontal ? position.X : current.X, IsVertical ? position.Y : current.Y);
    }

    void Measure()
    {
        if (m_content is null || !m_content.Node.TryGetMatrixTo(Viewport.Node, out var matrix)) return;
        var area = m_content.Rect;
        var (a, b) = (Vector2.Transform(area.Position, matrix), Vector2.Transform(area.Position + area.Size, matrix));
        (m_min, m_max) = (Vector2.Min(a, b), Vector2.Max(a, b));
    }

    /// <summary>How far the content, moved by some way, must come back so that no gap shows. Smaller content rests by its pivot.</summary>
    Vector2 BeyondEdges(Vector2 way)
    {
        var (view, result) = (Viewport.Rect, Vector2.Zero);
        for (var axis = 0; axis < 2; axis++)
        {
            if (axis == 0 ? !IsHorizontal : !IsVertical) continue;
            var (min, max) = (m_min[axis] + way[axis], m_max[axis] + way[axis]);
            var (viewMin, viewMax) = (view.Position[axis], view.Position[axis] + view.Size[axis]);
            var spare = view.Size[axis] - (max - min);
            if (spare > 0) (min, max) = (min - spare * m_content!.Pivot[axis], max + spare * (1 - m_content.Pivot[axis]));
            if (min > viewMin + 0.001f) result[axis] = viewMin - min;
            else if (max < viewMax - 0.001f) result[axis] = viewMax - max;
        }
        return result;
    }

    float GetNormalizedPosition(int axis)
    {
        Measure();
        var view = Viewport.Rect;
        var hidden = m_max[axis] - m_min[axis] - view.Size[axis];
        if (hidden <= 0.01f) return view.Position[axis] > m_min[axis] + 0.01f ? 1 : 0;
        return (view.Position[axis] - m_min[axis]) / hidden;
    }

    void ShowBar(Scrollbar? bar, int axis)
    {
        if (bar is null) return;
        var (content, view) = (m_max[axis] - m_min[axis], Viewport.Size[axis]);
        if (HidesIdleBars) bar.Node.ActiveSelf = Overflows(axis);
        // Pulled beyond an edge, the content seems longer and the handle shrinks.
        bar.Size = content > 0 ? Math.Clamp((view - MathF.Abs(BeyondEdges(default)[axis])) / content, 0, 1) : 1;
        bar.SetWithoutNotice(bar.Turn(GetNormalizedPosition(axis)));
    }

    void OnHorizontalBar(float value) => SetNormalizedPosition(0, m_horizontalBar!.Turn(value));
    void OnVerticalBar(float value) => SetNormalizedPosition(1, m_verticalBar!.Turn(value));

    void Attach(ref Scrollbar? field, Scrollbar? bar, Action<float> listener)
    {
        if (field is not null) field.ValueChanged -= listener;
        field = bar;
        if (bar is not null) bar.ValueChanged += listener;
        MarkMoved();
    }
}
