using System.Numerics;
using Zarnock.Engine.Input;

namespace Zarnock.Engine.UI;

public enum ControlTransition
{
    None,
    /// <summary>The target graphic is multiplied with the colour of the state.</summary>
    Color,
}

/// <summary>A control: it can be disabled, reached by the arrow keys, and shows whether it is hovered, pressed or selected.</summary>
public class Selectable : UiComponent, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerMoveHandler, IPointerExitHandler,
    ISelectHandler, IDeselectHandler, IMoveHandler
{
    static readonly List<Selectable> s_all = [];

    Graphic? m_targetGraphic;
    ControlColors m_colors = new();
    bool m_isInteractable = true, m_isHovered, m_isPressed, m_isSelected;

    /// <summary>All enabled controls.</summary>
    public static IReadOnlyList<Selectable> All => s_all;

    /// <summary>Raised after <see cref="CurrentState"/> changed.</summary>
    public event Action<ControlState>? StateChanged;

    /// <summary>What the control itself is set to; <see cref="CanInteract"/> asks the groups above, too.</summary>
    public bool IsInteractable
    {
        get => m_isInteractable;
        set
        {
            if (m_isInteractable == value) return;
            m_isInteractable = value;
            if (!value && m_isSelected) EventSystem.Current?.Select(null);
            Refresh();
        }
    }

    public bool CanInteract => m_isInteractable && CanvasGroup.AllowsInteraction(Node);

    public ControlState CurrentState { get; private set; }

    public ControlTransition Transition
    {
        get;
        set => ChangeLook(ref field, value);
    } = ControlTransition.Color;

    public ControlColors Colors { get => m_colors; set => ChangeLook(ref m_colors, value); }

    /// <summary>The graphic that shows the state; the one on this node when none is set.</summary>
    public Graphic? TargetGraphic
    {
        get => m_targetGraphic ?? (IsAttached ? Node.GetComponent<Graphic>() : null);
        set => ChangeLook(ref m_targetGraphic, value);
    }

    public Navigation Navigation { get; set; } = new(NavigationMode.Automatic);

    bool IsFoundByKeys => Navigation.Mode != NavigationMode.None && CanInteract;

    public void Select() => EventSystem.Current?.Select(Node);

    /// <summary>The control that an arrow key or Tab leads to, or null. Tab leads on also from one that it never leads to.</summary>
    public Selectable? FindNeighbour(MoveDirection direction) => Navigation.Mode switch
    {
        _ when direction is MoveDirection.Next or MoveDirection.Previous => FindNext(this, isBack: direction == MoveDirection.Previous) is var next && next != this ? next : null,
        NavigationMode.Explicit => Navigation.Neighbour(direction),
        NavigationMode.Automatic => FindNeighbour(direction switch
        {
            MoveDirection.Up => Vector2.UnitY,
            MoveDirection.Down => -Vector2.UnitY,
            MoveDirection.Left => -Vector2.UnitX,
            MoveDirection.Right => Vector2.UnitX,
            _ => Vector2.Zero,
        }),
        _ => null,
    };

    /// <summary>
    /// The control after or before one as they are read, and from the last to the first again, which may be the one itself; without one, the first or the last.
    /// </summary>
    internal static Selectable? FindNext(Selectable? from, bool isBack)
    {
        // Of controls in the same place, each keeps its turn, whichever is left.
        var order = ReadingOrder.Of(s_all.Where(other => other == from || other.IsFoundByKeys && EventSystem.Current?.CanNavigateTo?.Invoke(other.Node) != false)
            .Union(from is null ? [] : [from]));
        if (order.Count < 2) return order.Find(static only => only is { IsActiveAndEnabled: true, IsFoundByKeys: true });
        var index = from is null ? isBack ? 0 : -1 : order.IndexOf(from);
        return order[(index + (isBack ? order.Count - 1 : 1)) % order.Count];
    }

    /// <summary>The best control in a direction of the world: near, and not far aside. What lies beside the own edges or between them is hardly aside.</summary>
    public Selectable? FindNeighbour(Vector2 direction)
    {
        if (direction == Vector2.Zero) return null;
        direction = Vector2.Normalize(direction);
        var across = new Vector2(-direction.Y, direction.X);
        var area = Rect.GetBounds();
        var (best, bestRank) = ((Selectable?)null, (false, false, 0f));
        foreach (var other in s_all)
        {
            if (other == this || !other.IsFoundByKeys) continue;
            var place = other.Rect.GetBounds();
            var way = place.Center - area.Center;
            var ahead = Vector2.Dot(way, direction) - Reach(area, direction);
            if (ahead <= 0) continue;
            var offset = MathF.Abs(Vector2.Dot(way, across));
            var aside = Math.Max(offset - Reach(area, across) - Reach(place, across), 0) + offset / 10;
            // What also reaches back past the own middle lies rather beside than ahead.
            // To the sides, the own row comes first, also across a gap.
            var isInRow = MathF.Abs(direction.X) > MathF.Abs(direction.Y) && offset < Reach(area, across) + Reach(place, across);
            var rank = (Reach(place, direction) < ahead + Reach(area, direction), isInRow, ahead / (ahead * ahead + aside * aside));
            if (rank.CompareTo(bestRank) > 0 && EventSystem.Current?.CanNavigateTo?.Invoke(other.Node) != false) (best, bestRank) = (other, rank);
        }
        return best;

        static float Reach(Rect area, Vector2 direction) => Vector2.Dot(area.Size / 2, Vector2.Abs(direction));
    }

    public virtual void OnPointerDown(PointerEventData data)
    {
        if (data.Button != PointerButton.Primary) return;
        if (CanInteract && Navigation.Mode != NavigationMode.None) EventSystem.Current?.Select(Node, data);
        Change(ref m_isPressed, true);
    }

    public virtual void OnPointerUp(PointerEventData data)
    {
        if (data.Button == PointerButton.Primary) Change(ref m_isPressed, false);
    }

    public virtual void OnPointerEnter(PointerEventData data) => OnPointerMove(data);

    /// <summary>What comes up under a pointer at rest has not been pointed at.</summary>
    public virtual void OnPointerMove(PointerEventData data)
    {
        if (data.Delta != default) Change(ref m_isHovered, true);
    }

    public virtual void OnPointerExit(PointerEventData data) => Change(ref m_isHovered, false);

    public virtual void OnSelect(EventData data)
    {
        // Who uses the keys must see where they are; who presses with a pointer knows.
        var isByKeys = data is not PointerEventData;
        for (var list = isByKeys ? ScrollRect.Above(Node) : null; list is not null; list = ScrollRect.Above(list.Node)) list.Reveal(Rect);
        Change(ref m_isSelected, isByKeys);
    }

    public virtual void OnDeselect(EventData data) => Change(ref m_isSelected, false);

    public virtual void OnMove(AxisEventData data)
    {
        if (FindNeighbour(data.Direction) is { IsActiveAndEnabled: true } next) EventSystem.Current?.Select(next.Node, data);
    }

    /// <summary>Shows a state on the target graphic.</summary>
    protected virtual void ShowState(ControlState state, bool isInstant)
    {
        if (Transition == ControlTransition.Color && TargetGraphic is { } graphic)
            graphic.CrossFadeColor(m_colors.Of(state), isInstant ? 0 : m_colors.FadeDuration);
    }

    protected override void OnEnabled()
    {
        s_all.Add(this);
        m_isHovered = m_isPressed = false;
        m_isSelected = EventSystem.Current?.SelectedNode == Node;
        CurrentState = NextState();
        ShowState(CurrentState, isInstant: true);
    }

    protected override void OnDisabled()
    {
        s_all.Remove(this);
        m_isHovered = m_isPressed = m_isSelected = false;
        HideState();
    }

    protected internal override void OnCanvasGroupChanged() => Refresh();

    ControlState NextState() =>
        !CanInteract ? ControlState.Disabled
        : m_isPressed ? ControlState.Pressed
        : m_isSelected ? ControlState.Selected
        : m_isHovered ? ControlState.Highlighted
        : ControlState.Normal;

    void HideState()
    {
        if (Transition == ControlTransition.Color) TargetGraphic?.CrossFadeColor(Color.White, 0);
    }

    void ChangeLook<T>(ref T field, T value)
    {
        if (IsActiveAndEnabled) HideState();
        field = value;
        if (IsActiveAndEnabled) ShowState(CurrentState, isInstant: true);
    }

    void Change(ref bool field, bool value)
    {
        field = value;
        Refresh();
    }

    void Refresh()
    {
        if (!IsActiveAndEnabled) return;
        var state = NextState();
        if (state == CurrentState) return;
        CurrentState = state;
        ShowState(state, isInstant: false);
        StateChanged?.Invoke(state);
    }
}
