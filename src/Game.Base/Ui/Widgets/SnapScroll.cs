using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Has a list rest at one of its items. The first one is at the right end.</summary>
public sealed class SnapScroll : UiComponent, IBeginDragHandler, IEndDragHandler, IScrollHandler
{
    [Wired] internal ScrollRect m_scrollRect = null!;
    internal float m_snapDuration = 0.25f;
    internal TweenEase m_snapEase = TweenEase.OutCubic;

    public void OnBeginDrag(PointerEventData data) => Tweens.Kill(this);

    public void OnEndDrag(PointerEventData data) => Rest(0);

    /// <summary>One item at a time, however fast the wheel is turned.</summary>
    public void OnScroll(PointerEventData data)
    {
        if (InputState.Current.ScrollStep is not 0 and var step && !Tweens.IsPlaying(this)) Rest(step);
    }

    protected override void OnAwake() => m_scrollRect.ScrollSensitivity = 0;

    /// <param name="step">From the nearest item on to the right.</param>
    void Rest(int step)
    {
        var last = m_scrollRect.Content!.Node.Children.Count - 1;
        if (last < 0) return;
        var share = 1f / Math.Max(last, 1);
        var item = Math.Clamp(MathF.Round((1 - m_scrollRect.HorizontalPosition) / share) - step, 0, last);
        m_scrollRect.StopMovement();
        m_scrollRect.ScrollHorizontallyTo(1 - share * item, m_snapDuration).SetEase(m_snapEase).SetId(this);
    }
}
