/*
 * Swaps the shut lock for the open one, then moves, turns and fades the open one together. The
 * caller can await the end or cut it short with a token. Nothing here puts the open lock back, so
 * it stays where the run left it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Screens;

/// <summary>An open lock takes the place of the shut one, and falls away.</summary>
public sealed class UnlockAnimation : Component
{
    [Wired] internal UiRect m_unlockRoot = null!, m_lockRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal TweenAnchorMoveParameters m_unlockMoveParameters = new TweenAnchorMoveParameters { TargetPosition = new(20, -110) }.Lasting(0.45f, TweenEase.InBack, delay: 0.15f);
    internal TweenRotationParameters m_unlockRotationParameters = new TweenRotationParameters { Rotation = new(0, 0, -24) }.Lasting(0.45f, TweenEase.InQuad, delay: 0.15f);
    /// <summary>
    /// It starts later than the move but ends with it: 0.35 + 0.25 and 0.15 + 0.45 are both 0.6
    /// seconds.
    /// </summary>
    internal TweenFadeParameters m_unlockFadeParameters = new TweenFadeParameters().Lasting(0.25f, TweenEase.InQuad, delay: 0.35f);

    /// <param name="token">Leaves the lock where it is.</param>
    public async Task PlayUnlockAnimation(CancellationToken token)
    {
        // Ends an earlier run, which would otherwise pull at the same nodes.
        Tweens.Kill(this);
        var sequence = new Sequence(this)
            .Append(() => (m_unlockRoot.Node.ActiveSelf, m_lockRoot.Node.ActiveSelf) = (true, false))
            .Append(m_unlockRoot.DOAnchorPos(m_unlockMoveParameters))
            .Join(m_unlockRoot.Node.DORotate(m_unlockRotationParameters))
            .Join(m_canvasGroup.DOFade(m_unlockFadeParameters));
        // The registration lasts only as long as the wait, so a later cancellation no longer
        // reaches the sequence.
        using (token.Register(() => sequence.Kill())) await sequence;
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
