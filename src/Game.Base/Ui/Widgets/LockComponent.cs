/*
 * Plays the unlocking as several tweens side by side: scale, turn, fade, a sprite change and a
 * chain of moves. All carry this component as id, so destroying it stops them together.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A lock that opens and falls away.</summary>
public sealed class LockComponent : Component
{
    [Wired] internal Image m_iconSource = null!;
    internal Sprite? m_unlockSprite;
    internal float m_changeSpriteDelay = 0.2f;
    internal TweenScaleParameters m_startScaleLockParameters = new TweenScaleParameters { Scale = new(1.2f) }.Lasting(0.2f, TweenEase.OutBack);
    /// <summary>
    /// With these defaults the fade runs from 0.5 to 0.8 seconds and ends together with the turn,
    /// which runs from 0.3 to 0.8.
    /// </summary>
    internal TweenFadeParameters m_fadeLockParameters = new TweenFadeParameters().Lasting(0.3f, TweenEase.InQuad, delay: 0.5f);
    internal TweenRotationParameters m_rotationLockParameters = new TweenRotationParameters { Rotation = new(0, 0, -20) }.Lasting(0.5f, TweenEase.InQuad, delay: 0.3f);
    /// <summary>One after another.</summary>
    internal List<TweenAnchorMoveParameters> m_lockMovementParameters = [];

    public void PlayUnlockAnimation(Action? onCompleted = null)
    {
        var node = m_iconSource.Node;
        node.DOScale(m_startScaleLockParameters).SetId(this);
        node.DORotate(m_rotationLockParameters).SetId(this);
        m_iconSource.DOFade(m_fadeLockParameters).SetId(this);
        // Without an unlock sprite the icon keeps the one it has.
        new Sequence(this).AppendPause(m_changeSpriteDelay).Append(() => m_iconSource.Sprite = m_unlockSprite ?? m_iconSource.Sprite);
        var moves = new Sequence(this);
        foreach (var move in m_lockMovementParameters) moves.Append(m_iconSource.Rect.DOAnchorPos(move));
        // Only the chain of moves decides when the callback runs; the fade and the turn are not
        // waited for, so changed durations can let it come before they end.
        moves.OnComplete(() => onCompleted?.Invoke());
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
