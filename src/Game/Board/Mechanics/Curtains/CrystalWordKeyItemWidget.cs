/*
 * Shows a key on its word and flies it to a slot of the covered word. Initialize readies a key
 * fresh from the pool, and SetAnimationParameters must come before PlayFlyAnimation, which reads
 * the stored target and distance as it builds the sequence. The flight carries this widget as its
 * id, so DeInitialize and OnDestroyed can kill it.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>One key.</summary>
public sealed class CrystalWordKeyItemWidget : UiComponent
{
    /// <summary>How large a key gets on its way, and after what share of the way.</summary>
    const float FlyingScale = 1.4f, RisingShare = 0.23f;

    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Graphic m_shadowImage = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;
    internal Vector2 m_defaultSize;
    internal float m_flySpeed = 1300, m_flyDelay = 0.15f, m_intervalDelay = 0.12f;
    internal AnimationCurve m_animationCurve = AnimationCurve.EaseInOut;
    internal TweenFadeParameters m_shadowFadeOutParameters = TweenSets.Fade(1, 0, 0.15f);
    internal TweenScaleParameters m_bounceInParameters = TweenSets.Scale(1, 1.6f, 0.08f), m_bounceOutParameters = TweenSets.Scale(1.6f, 1, 0.14f, TweenEase.InQuad);

    /// <summary>In the space of the layer on which it flies.</summary>
    Vector3 m_targetPosition;
    float m_flyDistance;

    /// <summary>
    /// A key that has flown comes back from the pool with alpha 0 and at its landing place, so its
    /// look and place are restored here.
    /// </summary>
    public void Initialize()
    {
        (m_canvasGroup.Alpha, Rect.AnchoredPosition, Node.LocalScale) = (1, Vector2.Zero, Vector3.One);
        m_shadowImage.Color = m_shadowImage.Color.WithAlpha(m_shadowFadeOutParameters.DefaultAlpha);
    }

    public void DeInitialize() => Tweens.Kill(this);
    public void UpdateSize(SymbolsConfig symbolsConfig) => Rect.SizeDelta = m_defaultSize * symbolsConfig.CrystalWordCurtainItemMultiplier;
    public void UpdateVisualData(CrystalWordCurtainVisualData data) => (m_iconImage.Sprite, m_iconImage.Color) = (Resources.Load<Sprite>(data.Icon), data.BorderColor);
    public void SetAnimationParameters(Vector3 targetPosition, float flyDistance) => (m_targetPosition, m_flyDistance) = (targetPosition, flyDistance);
    public void PlayLockAnimation() => m_lockAnimation.PlayLockedAnimation();

    /// <param name="interval">How many keys of its word set out before it.</param>
    /// <param name="callback">Called as it lands.</param>
    public Sequence PlayFlyAnimation(int interval, Action callback)
    {
        // At a speed of 1300 a distance of 650 takes 0.5 s.
        var duration = m_flyDistance / m_flySpeed;
        // The key with interval 2 first waits 2 * 0.12 = 0.24 s. The scaling gets the flight time
        // plus m_flyDelay because the joined move starts that much later, so both end together and
        // the callback comes at the landing.
        return new Sequence(this).AppendPause(m_intervalDelay * interval)
            .Append(PlayFlyingScaleAnimation(duration + m_flyDelay))
            .Join(Node.LocalMoveTo(m_targetPosition, duration).SetEase(TweenEase.Linear).SetDelay(m_flyDelay))
            .Join(m_shadowImage.DOFade(m_shadowFadeOutParameters))
            .Append(callback)
            .Append(Node.DOScale(m_bounceInParameters))
            .Append(Node.DOScale(m_bounceOutParameters))
            .Append(() => m_canvasGroup.Alpha = 0);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// Of 0.65 s about 0.15 s go into growing and 0.5 s into shrinking back to 1, the scale from
    /// which the landing bounce starts.
    /// </summary>
    Sequence PlayFlyingScaleAnimation(float duration) => new Sequence()
        .Append(Node.ScaleTo(FlyingScale, duration * RisingShare).SetEase(m_animationCurve))
        .Append(Node.ScaleTo(1, duration * (1 - RisingShare)).SetEase(m_animationCurve));
}
