/*
 * Lets a booster's button glitter while it waits, and swell under a wave when its kind comes into
 * use. Initialize starts the particles; PlayActivation halts them while its tweens run and starts
 * them again on completion.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play.Hints;

/// <summary>A hint that a booster brought. Its button glitters.</summary>
public abstract class BoosterHintBehaviour : BaseHintBehaviour
{
    internal ParticleSystem? m_particleSystem;
    [Wired] internal CanvasGroup m_waveImage = null!;
    [Wired] internal Node m_scaleRoot = null!;
    internal TweenScaleParameters m_waveScaleParameters = HintMotion.WaveScale();
    internal TweenFadeParameters m_waveFadeParameters = HintMotion.WaveFade();
    internal TweenScaleParameters m_scaleInParameters = HintMotion.ScaleIn(), m_scaleOutParameters = HintMotion.ScaleOut();

    public override void Initialize(HintController hintController)
    {
        base.Initialize(hintController);
        // A sequence that DeInitialize killed midway may have left the wave active.
        m_waveImage.Node.ActiveSelf = false;
        m_particleSystem?.Play();
    }

    public override void DeInitialize()
    {
        Tweens.Kill(this);
        base.DeInitialize();
    }

    public override void PlayActivation()
    {
        m_particleSystem?.Stop();
        m_particleSystem?.Clear();
        m_waveImage.Node.ActiveSelf = true;
        // It belongs to this component, so DeInitialize can stop it, and the kill in
        // UpdateHintCountView reaches it too. The button swells and shrinks back while the wave
        // spreads and fades.
        new Sequence(this)
            .Append(m_waveImage.Node.DOScale(m_waveScaleParameters, reset: true))
            .Join(m_waveImage.DOFade(m_waveFadeParameters, reset: true))
            .Join(new Sequence().Append(m_scaleRoot.DOScale(m_scaleInParameters)).Append(m_scaleRoot.DOScale(m_scaleOutParameters)))
            .OnComplete(() =>
            {
                m_particleSystem?.Play();
                m_waveImage.Node.ActiveSelf = false;
            });
    }
}
