/*
 * Draws a number either in its place on a curtain or as the copy that flies there. A number in
 * place waits, is marked by SetUnlocked when its copy sets out, and is opened by Unlock at the
 * landing; one restored from a save is opened directly. Initialize must come before each use,
 * because the widgets are pooled and keep the traces of their last animation.
 */
using System.Globalization;
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>A number on a curtain, or its copy on the way there.</summary>
public sealed class NumericWordCurtainIndexWidget : UiComponent
{
    /// <summary>Seconds in which the trail of a number that has landed dies away.</summary>
    const float TrailTime = 1;

    [Wired] internal UiRect m_scaleTransform = null!;
    [Wired] internal Glyphora m_indexText = null!;
    [Wired] internal Node m_unlockedRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ParticleSystem m_explodeEffect = null!, m_trailEffect = null!;
    internal float m_startDelay = 0.05f, m_flySpeed = 1200;
    internal AnimationCurve m_flyAnimationCurve = AnimationCurve.EaseInOut;
    internal TweenFadeParameters m_fadeParameters = TweenSets.Fade(0, 1, 0.12f);
    internal TweenScaleParameters m_bounceInParameters = TweenSets.Scale(0.5f, 1.25f, 0.12f), m_bounceOutParameters = TweenSets.Scale(1.25f, 1, 0.1f);
    internal TweenScaleParameters m_endBounceInParameters = TweenSets.Scale(1, 1.3f, 0.08f), m_endBounceOutParameters = TweenSets.Scale(1.3f, 1, 0.16f);

    /// <summary>
    /// The number shown, which is matched with a cell's symbol, and not its place in the row.
    /// </summary>
    public int Index { get; private set; }
    public bool IsUnlocked { get; private set; }

    /// <summary>Its copy has set out.</summary>
    public bool IsMarkUnlocked { get; private set; }
    /// <summary>
    /// A marked number no longer waits, so a second cell with the same number can't pick it while
    /// the first copy is in the air.
    /// </summary>
    public bool IsWaiting => !IsUnlocked && !IsMarkUnlocked;

    public void Initialize(int index, bool isUnlocked)
    {
        (Index, IsUnlocked, IsMarkUnlocked) = (index, isUnlocked, false);
        m_indexText.SetText(index.ToString(CultureInfo.InvariantCulture));
        (m_unlockedRoot.ActiveSelf, m_canvasGroup.Alpha) = (isUnlocked, 1);
        Node.LocalScale = m_scaleTransform.Node.LocalScale = Vector3.One;
        m_explodeEffect.Node.ActiveSelf = m_trailEffect.Node.ActiveSelf = false;
    }

    public void DeInitialize() => Tweens.Kill(this);
    public void SetUnlocked() => IsMarkUnlocked = true;
    /// <summary>
    /// Changes state and look at once, without animation.
    /// </summary>
    public void Unlock() => IsUnlocked = m_unlockedRoot.ActiveSelf = true;

    public void PlayExplodeEffect()
    {
        Play(m_explodeEffect);
        PlayBounceAnimation(m_endBounceInParameters, m_endBounceOutParameters);
    }

    /// <param name="targetPosition">In its parent's space.</param>
    /// <param name="destroyCallback">Called when nothing is seen of it any more.</param>
    public void PlayFlyAnimation(Vector3 targetPosition, float distance, Action endCallback, Action destroyCallback)
    {
        // The bounce starts only after the pause, so its first scale is set here in place of the 1
        // from Initialize.
        m_scaleTransform.Node.LocalScale = m_bounceInParameters.DefaultScale;
        // For a distance of 600 the flight starts after 0.05 + 0.22 = 0.27 s, lands at 0.77 s and
        // calls destroyCallback at 1.77 s.
        new Sequence(this).AppendPause(m_startDelay)
            .Append(m_canvasGroup.DOFade(m_fadeParameters, reset: true)).Join(PlayBounceAnimation(m_bounceInParameters, m_bounceOutParameters))
            .Append(() => Play(m_trailEffect))
            .Append(Node.LocalMoveTo(targetPosition, distance / m_flySpeed).SetEase(m_flyAnimationCurve))
            .Append(() =>
            {
                m_canvasGroup.Alpha = 0;
                // No new particles come out, and those left have TrailTime to fade before the
                // widget is given back.
                m_trailEffect.Stop();
                endCallback();
            })
            .AppendPause(TrailTime)
            .OnComplete(destroyCallback);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// Scales the disc and not the node, so the scale that the owner gave the node is kept.
    /// </summary>
    Sequence PlayBounceAnimation(TweenScaleParameters bounceIn, TweenScaleParameters bounceOut) =>
        new Sequence(this).Append(m_scaleTransform.Node.DOScale(bounceIn)).Append(m_scaleTransform.Node.DOScale(bounceOut));

    static void Play(ParticleSystem effect)
    {
        effect.Node.ActiveSelf = true;
        // Particles left from an earlier use would show again.
        effect.Clear();
        effect.Play();
    }
}
