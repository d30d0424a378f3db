using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>Pages side by side, of which one is always whole in view. They can be dragged, turned by the wheel, and changed from outside.</summary>
public sealed class HorizontalScrollSnap : UiComponent, IBeginDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>The share of a page that is enough to turn it.</summary>
    const float TurnShare = 0.15f;

    [Wired] internal ScrollRect m_scrollRect = null!;
    internal int m_pagesCount;
    internal float m_turnDuration = 0.3f;

    public event Action<int>? PageChanged;

    public int CurrentPage { get; private set; }

    float LastPage => Math.Max(m_pagesCount - 1, 1);

    public void ChangePage(int page)
    {
        page = Math.Clamp(page, 0, m_pagesCount - 1);
        Tweens.Kill(this);
        m_scrollRect.StopMovement();
        m_scrollRect.ScrollHorizontallyTo(page / LastPage, m_turnDuration).SetEase(TweenEase.OutCubic).SetId(this);
        if (page == CurrentPage) return;
        CurrentPage = page;
        PageChanged?.Invoke(page);
    }

    public void OnBeginDrag(PointerEventData data) => Tweens.Kill(this);

    public void OnEndDrag(PointerEventData data)
    {
        var way = m_scrollRect.HorizontalPosition * LastPage - CurrentPage;
        ChangePage(CurrentPage + (MathF.Abs(way) < TurnShare ? 0 : (int)MathF.CopySign(MathF.Ceiling(MathF.Abs(way) - TurnShare), way)));
    }

    /// <summary>One page at a time, however fast the wheel is turned.</summary>
    public void OnScroll(PointerEventData data)
    {
        if (InputState.Current.ScrollStep is not 0 and var step && !Tweens.IsPlaying(this)) ChangePage(CurrentPage + step);
    }

    protected override void OnAwake() => m_scrollRect.ScrollSensitivity = 0;

    protected override void OnDestroyed() => Tweens.Kill(this);
}
