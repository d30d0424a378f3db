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

    public CanvasGroup CanvasGroup => m_canvasGroup;
    public UiRect TargetTransform => Rect;

    public virtual void SetSelected(bool isSelected) => m_canvasGroup.Alpha = isSelected ? 1 : 0;

    public virtual void EnableByAnimation() => m_canvasGroup.DOFade(m_enableAnimation).SetId(this);

    public virtual void DeInitialize()
    {
        Tweens.Kill(this);
        SetSelected(false);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
