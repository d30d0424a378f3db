/*
 * Fades a pointing hand in and out, and places and turns it. The position goes to the target node,
 * the angle to the hand node. Both animations go through Fade, which lets only one sequence run at
 * a time.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>One way to draw the pointing hand.</summary>
public sealed class TutorialHandWidget : UiComponent
{
    [Wired] internal Node m_targetTransform = null!, m_handTransform = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_showDuration = 0.25f, m_hideDuration = 0.2f;
    internal TweenEase m_showEase = TweenEase.OutQuad, m_hideEase = TweenEase.InQuad;

    Sequence? m_animationSequence;

    public void SetActive(bool isActive) => Node.ActiveSelf = isActive;

    public void SetPosition(Vector3 position) => m_targetTransform.Position = position;

    public void SetRotation(float angle) => m_handTransform.LocalRotation = EulerAngles.ToRotation(new(0, 0, angle));

    public Tween ShowAnimation()
    {
        m_canvasGroup.Node.ActiveSelf = true;
        return Fade(1, m_showDuration, m_showEase);
    }

    public Tween HideAnimation(Action? onCompleted = null) => Fade(0, m_hideDuration, m_hideEase).OnComplete(() =>
    {
        // The node goes off only when the fade has run its course, and before the callback, which
        // so finds the hand gone already.
        m_canvasGroup.Node.ActiveSelf = false;
        onCompleted?.Invoke();
    });

    protected override void OnDestroyed() => Tweens.Kill(this);

    Sequence Fade(float alpha, float duration, TweenEase ease)
    {
        // A hide still running would go on pulling alpha to 0 against a new show, so it is killed
        // first.
        m_animationSequence?.Kill();
        return m_animationSequence = new Sequence(this).Append(m_canvasGroup.FadeTo(alpha, duration).SetEase(ease));
    }
}
