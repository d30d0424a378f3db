using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>A frame that marks a cell.</summary>
public class CellSelectorController : UiComponent
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal TweenFadeParameters m_enableAnimation = new TweenFadeParameters { Alpha = 1 }.Lasting(0.2f, TweenEase.OutQuad);

    Tween? m_arrival;

    public CanvasGroup CanvasGroup => m_canvasGroup;
    public UiRect TargetTransform => Rect;

    public virtual void SetSelected(bool isSelected)
    {
        // It would go on to mark a cell that is none of the marked any more.
        m_arrival?.Kill();
        m_canvasGroup.Alpha = isSelected ? 1 : 0;
    }

    public virtual void EnableByAnimation() => m_arrival = m_canvasGroup.DOFade(m_enableAnimation);

    public virtual void DeInitialize() => SetSelected(false);

    protected override void OnDestroyed() => m_arrival?.Kill();
}
