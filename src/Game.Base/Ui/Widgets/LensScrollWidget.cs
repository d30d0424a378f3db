using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>An item of a lens scroll: the nearer to the middle, the larger.</summary>
public class LensScrollItem : UiComponent
{
    [Wired] internal UiRect m_scalableRoot = null!;
    internal Vector3 m_minScale = new(0.5f), m_maxScale = Vector3.One;

    public virtual void SetScaleByProgress(float progress) =>
        m_scalableRoot.Node.LocalScale = Vector3.Lerp(m_minScale, m_maxScale, Math.Clamp(progress, 0, 1));
}

/// <summary>
/// A row of things that grow as they come to the middle of the view. Some time after the player has let go, it can go back to one of them.
/// </summary>
public sealed class LensScrollWidget : UIWidget, IBeginDragHandler, IEndDragHandler, IScrollHandler
{
    [Wired] internal ScrollRect m_scrollRect = null!;
    internal ManualLayoutGroup? m_layoutGroup;
    /// <summary>From how near to the middle, 1 being there, to how large.</summary>
    internal AnimationCurve m_lensCurve = AnimationCurve.EaseInOut;
    internal float m_autoScrollDuration = 0.25f, m_autoScrollDelay = 2;
    internal TweenEase m_autoScrollEase = TweenEase.OutCubic;

    readonly List<LensScrollItem> m_items = [];
    int? m_autoScrollItemIndex;
    double? m_autoScrollTime;

    UiRect Content => m_scrollRect.Content!;

    public void AddItem(LensScrollItem item)
    {
        if (m_items.Contains(item)) return;
        m_items.Add(item);
        item.Node.SetParent(Content.Node, keepWorldPlacement: false);
        OnScrolled(default);
    }

    /// <summary>Brings an item to the middle.</summary>
    public void FocusOnItems(int index, bool instantly = false)
    {
        var place = m_items.Count > 1 ? index / (m_items.Count - 1f) : 0;
        Tweens.Kill(this);
        if (instantly) m_scrollRect.HorizontalPosition = place;
        else m_scrollRect.ScrollHorizontallyTo(place, m_autoScrollDuration).SetEase(m_autoScrollEase).SetId(this);
    }

    /// <summary>Goes back to an item whenever the player has let go for a while.</summary>
    public void EnableAutoScroll(int index) => m_autoScrollItemIndex = index;

    public void DisableAutoScroll()
    {
        Tweens.Kill(this);
        m_autoScrollItemIndex = null;
    }

    public void OnBeginDrag(PointerEventData data)
    {
        Tweens.Kill(this);
        m_autoScrollTime = null;
    }

    public void OnEndDrag(PointerEventData data)
    {
        Tweens.Kill(this);
        m_autoScrollTime = GameHost.Current.Time.Now + m_autoScrollDelay;
    }

    public void OnScroll(PointerEventData data) => OnEndDrag(data);

    protected override void InternalInitialization()
    {
        m_scrollRect.ValueChanged += OnScrolled;
        m_layoutGroup?.Recalculate();
        OnScrolled(default);
    }

    protected override void InternalDeinitialization()
    {
        m_scrollRect.ValueChanged -= OnScrolled;
        Tweens.Kill(this);
    }

    protected override void OnUpdate()
    {
        if (m_autoScrollTime is not { } time || GameHost.Current.Time.Now < time) return;
        m_autoScrollTime = null;
        if (m_autoScrollItemIndex is { } index) FocusOnItems(index);
    }

    void OnScrolled(Vector2 position)
    {
        var middle = m_scrollRect.Viewport.GetBounds(Content.Node).Center.X;
        // A quarter of the content away, an item is as small as it gets.
        var reach = Math.Max(Content.Width / 4, 1);
        foreach (var item in m_items)
        {
            var distance = MathF.Abs(item.Rect.GetBounds(Content.Node).Center.X - middle);
            item.SetScaleByProgress(m_lensCurve.Evaluate(1 - Math.Min(distance / reach, 1)));
        }
    }
}
