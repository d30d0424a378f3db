using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>The tile of a day that was won swells, closes its ring, gets its tick and is gone.</summary>
public sealed class MonthlyCellAnimationController : UiComponent
{
    [Wired] internal Node m_scaleRoot = null!;
    [Wired] internal Image m_progressImage = null!;
    [Wired] internal Graphic m_doneIcon = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_startDelay = 0.15f, m_fillDuration = 0.4f, m_doneDuration = 0.12f, m_fadeOutDelay = 0.15f;
    internal Color m_doneStartColor = Color.White.WithAlpha(0), m_doneEndColor = Color.White;
    internal TweenScaleParameters m_scaleIn = new TweenScaleParameters { Scale = new(1.08f) }.Lasting(0.2f, TweenEase.OutQuad);
    internal TweenScaleParameters m_scaleOut = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.2f, TweenEase.InQuad);
    internal TweenFadeParameters m_fadeOut = new TweenFadeParameters().Lasting(0.3f, TweenEase.InQuad);

    Sequence? m_sequence;

    public Tween PlayCompletedAnimation()
    {
        DeInit();
        (m_progressImage.FillAmount, m_canvasGroup.Alpha, m_doneIcon.Color) = (0, 1, m_doneStartColor);
        return m_sequence = new Sequence(this)
            .AppendPause(m_startDelay)
            .Append(new Sequence().Append(m_scaleRoot.DOScale(m_scaleIn)).Append(m_scaleRoot.DOScale(m_scaleOut)))
            .Join(m_progressImage.FillTo(1, m_fillDuration).SetEase(TweenEase.InOutSine))
            .Append(m_doneIcon.ColorTo(m_doneEndColor, m_doneDuration))
            .AppendPause(m_fadeOutDelay)
            .Append(m_canvasGroup.DOFade(m_fadeOut))
            .Append(() => Node.ActiveSelf = false);
    }

    public void DeInit()
    {
        m_sequence?.Kill();
        (m_sequence, m_scaleRoot.LocalScale) = (null, Vector3.One);
    }
}
