/*
 * Animates a pointer at a target node. Play starts the swelling of the target, one wave and the
 * fade-in of the arrow after a common delay, while the arrow's nodding loops from the start.
 * Everything runs under this component as its id, so Stop ends it all at once, and Play and
 * OnDestroyed both rely on that.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Draws the eye to something that is new on the screen: that swells and sends out a wave, and an arrow stays nodding at it.</summary>
public sealed class TutorialPointer : UiComponent
{
    /// <summary>
    /// Shared by the swell, the wave and the arrow's fade, so that all three set in together at 0.5
    /// s.
    /// </summary>
    const float Delay = 0.5f;

    [Wired] internal Graphic m_waveGraphic = null!, m_arrowGraphic = null!;

    /// <summary>
    /// The swell reaches 1.15 at 0.5 + 0.18 = 0.68 s, and the step down, which has no delay of its
    /// own, ends at 0.98 s.
    /// </summary>
    internal TweenScaleParameters m_showRootScaleUpParameters = Scale(1.15f).Lasting(0.18f, TweenEase.OutQuad, Delay);
    internal TweenScaleParameters m_showRootScaleDownParameters = Scale(1).Lasting(0.3f, TweenEase.OutBack);
    internal TweenScaleParameters m_showWaveScaleUpParameters = Scale(1.7f).Lasting(0.7f, TweenEase.OutQuad);
    internal TweenFadeParameters m_showWaveFadeParameters = new TweenFadeParameters { DefaultAlpha = 0.7f }.Lasting(0.7f, TweenEase.OutQuad);
    internal TweenFadeParameters m_showArrowFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f, delay: Delay);
    internal TweenAnchorMoveParameters m_loopArrowMoveForwardParameters = new TweenAnchorMoveParameters { TargetPosition = new(18, 0) }.Lasting(0.5f, TweenEase.InOutQuad);
    internal TweenAnchorMoveParameters m_loopArrowMoveBackParameters = new TweenAnchorMoveParameters().Lasting(0.5f, TweenEase.InOutQuad);

    public void Play(Node scaleRoot)
    {
        // Keeps a repeated Play from stacking animations, and lets the kill handler return the
        // previous target to its scale.
        Stop();
        // Stopped halfway, the target would stay enlarged, hence the return to a scale of 1 on
        // kill.
        new Sequence(this).Append(scaleRoot.DOScale(m_showRootScaleUpParameters)).Append(scaleRoot.DOScale(m_showRootScaleDownParameters))
            .OnKill(() => scaleRoot.LocalScale = Vector3.One);
        new Sequence(this).AppendPause(Delay).Append(() =>
        {
            // Started inside a callback, these two tweens are not part of the sequence and need
            // the id themselves for Stop to reach them. The reset matters because an earlier run
            // leaves the wave faded and enlarged.
            m_waveGraphic.DOFade(m_showWaveFadeParameters, reset: true).SetId(this);
            m_waveGraphic.Node.DOScale(m_showWaveScaleUpParameters, reset: true).SetId(this);
        });
        m_arrowGraphic.DOFade(m_showArrowFadeParameters).SetId(this);
        // Half a second forward and half a second back make one nod a second, repeated until Stop.
        new Sequence(this)
            .Append(m_arrowGraphic.Rect.DOAnchorPos(m_loopArrowMoveForwardParameters))
            .Append(m_arrowGraphic.Rect.DOAnchorPos(m_loopArrowMoveBackParameters))
            .SetLoops(-1);
    }

    public void Stop() => Tweens.Kill(this);

    protected override void OnDestroyed() => Stop();

    static TweenScaleParameters Scale(float scale) => new() { Scale = new(scale), DefaultScale = Vector3.One };
}
