/*
 * Plays the blot's motions, each as a sequence owned by this view. Activate fits the blot to its
 * parent and lets it grow; the two leaving animations report back through a callback when they
 * complete. Stop kills whatever runs, so a new motion replaces the old one and the old callback is
 * not called.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

public sealed class DynamicCipherBlockerView : UiComponent
{
    [Wired] internal UiRect m_root = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    /// <summary>On its cell, drawn up a little.</summary>
    public void Activate()
    {
        Stop();
        Rect.Stretch();
        AnimateReAppear();
    }

    /// <param name="onHidden">Not called when something else happens to the blot before.</param>
    public void AnimateDisappear(Action onHidden)
    {
        Stop();
        new Sequence(this)
            .Append(m_root.Node.ScaleTo(new Vector3(1.15f, 0.8f, 1), 0.07f).SetEase(TweenEase.OutQuad))
            .Append(m_root.Node.ScaleTo(0, 0.16f).SetEase(TweenEase.InBack))
            .OnComplete(onHidden);
    }

    /// <summary>
    /// Does not stop a running motion itself; Activate does that first.
    /// </summary>
    public void AnimateReAppear()
    {
        // A pooled blot may come back faded out by AnimateDestroyed, so the alpha is restored
        // here.
        m_canvasGroup.Alpha = 1;
        m_root.Node.LocalScale = Vector3.Zero;
        new Sequence(this).Append(m_root.Node.ScaleTo(1, 0.26f).SetEase(TweenEase.OutBack));
    }

    /// <summary>Runs and fades.</summary>
    public void AnimateDestroyed(Action onGone)
    {
        Stop();
        new Sequence(this)
            .Append(m_root.Node.ScaleTo(new Vector3(1.5f, 1.35f, 1), 0.3f).SetEase(TweenEase.OutQuad))
            .Join(m_canvasGroup.FadeTo(0, 0.3f).SetEase(TweenEase.InQuad))
            .OnComplete(onGone);
    }

    public void Stop() => Tweens.Kill(this);

    protected override void OnDestroyed() => Stop();
}
