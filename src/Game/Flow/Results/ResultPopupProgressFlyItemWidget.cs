/*
 * Moves one picture from its start to its end position while it springs up from nothing. Prepare
 * comes first, and ShowAnimation then returns a sequence that the caller can join to its own.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>One of the pictures that fly.</summary>
public class ResultPopupProgressFlyItemWidget : UiComponent
{
    [Wired] internal UiRect m_targetTransform = null!;
    internal Vector2 m_startPosition, m_endPosition;
    internal FlyBounce m_bounce = new();
    internal float m_moveDelay, m_moveDuration = 0.25f;
    internal TweenEase m_moveEase = TweenEase.OutCirc;

    public UiRect TargetTransform => m_targetTransform;

    public virtual void Prepare()
    {
        m_targetTransform.AnchoredPosition = m_startPosition;
        // Scale zero makes the picture invisible while its node stays active.
        m_targetTransform.Node.LocalScale = Vector3.Zero;
    }

    /// <summary>It is to come to rest where it stands now.</summary>
    public virtual void SetCurrentEndPosition() => m_endPosition = m_targetTransform.AnchoredPosition;

    public Sequence ShowAnimation(Action? onCompleted)
    {
        // Bounce and move begin together. With the defaults both take 0.25 seconds, the bounce as
        // 0.15 + 0.1; a m_moveDelay makes the move end later, and onCompleted waits for it.
        var sequence = new Sequence()
            .Append(m_bounce.Play(m_targetTransform.Node))
            .Join(m_targetTransform.MoveTo(m_endPosition, m_moveDuration).SetDelay(m_moveDelay).SetEase(m_moveEase));
        return onCompleted is null ? sequence : sequence.Append(onCompleted);
    }
}
