/*
 * Runs a dropdown whose items are made from a template under one content root. Folded, they all
 * lie at the same place; Unfold slides each to its own height while the root grows around them,
 * and Fold reverses both. The open button toggles the list, a click on an item arrives in
 * OnValueSelected, and OnUpdate watches for the back key and touches elsewhere. Moves and resizing
 * carry the widget as their id, so each fold or unfold first stops the one before.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A button that shows a value and unfolds the others below it. A choice folds them again, and so do a touch elsewhere and the back key.</summary>
public sealed class DropdownAnimatedWidget : UIWidget
{
    [Wired] internal UIButtonWidget m_openButton = null!;
    [Wired] internal ITemplate<DropdownAnimatedItem> m_dropdownItemTemplate = null!;
    /// <summary>Holds the items. It grows as the list unfolds.</summary>
    [Wired] internal UiRect m_contentRoot = null!;
    internal float m_topOffset = 10, m_bottomOffset = 10, m_space = 5;
    internal float m_dropdownDuration = 0.2f;
    internal TweenEase m_dropdownOpenEase = TweenEase.OutCubic, m_dropdownHideEase = TweenEase.InQuad;

    readonly ReactiveProperty<bool> m_dropdownOpen = new();
    readonly Subject<string> m_eventValueChanged = new();
    readonly List<DropdownAnimatedItem> m_items = [];
    /// <summary>
    /// The root's height as it was laid out, read once at initialization; folding returns to it.
    /// </summary>
    float m_closedHeight;

    [Inject] Container Container { get; set; } = null!;

    public ReadOnlyReactiveProperty<bool> IsDropdownOpen => m_dropdownOpen;

    /// <summary>Tells the value that the player chose in place of another.</summary>
    public Observable<string> EventValueChanged => m_eventValueChanged;
    public string Value { get; private set; } = "";

    public void AddItems(params ReadOnlySpan<string> values)
    {
        foreach (var value in values)
        {
            var item = Container.Instantiate(m_dropdownItemTemplate, m_contentRoot.Node);
            item.SetValue(value);
            item.SetSelectedState(value == Value);
            // Folded items lie on top of one another, so they take no clicks until Unfold.
            item.Interactable = false;
            item.Rect.AnchoredPosition = Vector2.Zero;
            item.EventValueSelected.Subscribe(OnValueSelected);
            m_items.Add(item);
        }
        // Unfolding again gives the new items their places and makes the root large enough for
        // them.
        if (m_dropdownOpen.Value) Unfold();
    }

    public void RemoveItem(string value)
    {
        // Of several items with this value only the first goes; the others keep their places until
        // the next Unfold.
        if (m_items.Find(item => item.Value == value) is not { } item) return;
        m_items.Remove(item);
        item.Node.Destroy();
    }

    /// <summary>A list that is unfolded unfolds again for the next items.</summary>
    public void ClearItems()
    {
        foreach (var item in m_items) item.Node.Destroy();
        m_items.Clear();
        if (!m_dropdownOpen.Value) return;
        Tweens.Kill(this);
        Resize(m_closedHeight, m_dropdownHideEase);
    }

    /// <summary>Shows a value as the present one, without telling anybody.</summary>
    public void SetActualValue(string value)
    {
        // Kept even if no item has this value yet, since AddItems compares each new item with it.
        Value = value;
        m_openButton.SetText(value);
        foreach (var item in m_items) item.SetSelectedState(item.Value == value);
    }

    protected override void InternalInitialization()
    {
        m_closedHeight = m_contentRoot.SizeDelta.Y;
        m_openButton.AddListener(Toggle);
    }

    protected override void InternalDeinitialization()
    {
        m_openButton.RemoveListener(Toggle);
        Tweens.Kill(this);
    }

    protected override void OnUpdate()
    {
        var input = InputState.Current;
        if (!m_dropdownOpen.Value) return;
        var pointer = InputUtils.MousePosition;
        // The open button counts as inside: a press on it would otherwise fold the list here, and
        // its click would then unfold it again.
        var isElsewhere = !m_contentRoot.Contains(pointer) && !m_openButton.Rect.Contains(pointer);
        if (input.WentDown(Key.Escape) || (input.WentDown(PointerButton.Primary) || InputUtils.GetTouchBegan()) && isElsewhere) Fold();
    }

    void Toggle()
    {
        if (m_dropdownOpen.Value) Fold();
        else Unfold();
    }

    void OnValueSelected(DropdownAnimatedItem item)
    {
        // Choosing the present value only folds the list. For another one, Value is already set
        // when the event is raised, so subscribers can read it.
        if (item.Value != Value)
        {
            SetActualValue(item.Value);
            m_eventValueChanged.OnNext(item.Value);
        }
        Fold();
    }

    void Unfold()
    {
        m_dropdownOpen.Value = true;
        // Places run downwards from the top, so y is negative. With the default offset and space,
        // two items 60 high go to -10 and -75, and y ends at -140, one space past the last.
        var y = -m_topOffset;
        Tweens.Kill(this);
        foreach (var item in m_items)
        {
            item.Interactable = true;
            item.Rect.MoveTo(new(0, y), m_dropdownDuration).SetEase(m_dropdownOpenEase).SetId(this);
            y -= item.Rect.Height + m_space;
        }
        Resize(m_bottomOffset - y - 1, m_dropdownOpenEase);
    }

    public void Fold()
    {
        m_dropdownOpen.Value = false;
        Tweens.Kill(this);
        foreach (var item in m_items)
        {
            item.Interactable = false;
            item.Rect.MoveTo(Vector2.Zero, m_dropdownDuration).SetEase(m_dropdownHideEase).SetId(this);
        }
        Resize(m_closedHeight, m_dropdownHideEase);
    }

    /// <summary>
    /// Doesn't stop earlier tweens itself: Fold and Unfold have just started the item moves under
    /// the same id, and those would be stopped too. Callers do it first.
    /// </summary>
    void Resize(float height, TweenEase ease) =>
        m_contentRoot.SizeTo(m_contentRoot.SizeDelta with { Y = Math.Max(height, 0) }, m_dropdownDuration).SetEase(ease).SetId(this);
}
