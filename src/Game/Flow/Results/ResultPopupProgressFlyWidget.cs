/*
 * Shows a "+N" counter with pictures around it that spring out and later fly, one after another,
 * to a target. Prepare shrinks everything to nothing, ShowAnimation brings it out, and
 * TransferAnimation shrinks the counter while the pictures leave. Each animation is returned as a
 * sequence, so a caller can join it to a longer one. FlyBounce gives counter and pictures the same
 * way of growing.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>A "+3" whose pictures burst out of it and fly away one after another.</summary>
public class ResultPopupProgressFlyWidget : UiComponent
{
    [Wired] internal Glyphora m_counterText = null!;
    [Wired] internal Node m_counterScaleRoot = null!;
    internal ResultPopupProgressFlyItemWidget[] m_counterItems = [];
    internal float m_showDelay = 0.15f, m_transferInterval = 0.1f;
    internal FlyBounce m_bounce = new();
    internal float m_counterHideDuration = 0.15f, m_transferDuration = 0.4f;
    internal TweenEase m_counterHideEase = TweenEase.InQuad, m_transferEase = TweenEase.InSine;

    public int ItemsCount => m_counterItems.Length;

    public void UpdateCounter(int count) => m_counterText.SetText($"+{count}");

    public void SetActiveAdditionCounter(bool isActive) => m_counterScaleRoot.ActiveSelf = isActive;

    public virtual void Prepare()
    {
        foreach (var item in m_counterItems) item.Prepare();
        m_counterScaleRoot.LocalScale = Vector3.Zero;
    }

    public virtual Sequence ShowAnimation(Action? onCompleted = null)
    {
        var sequence = new Sequence(this).AppendPause(m_showDelay).Append(m_bounce.Play(m_counterScaleRoot));
        // The items join the counter's bounce, so they too wait for m_showDelay. Only the last
        // carries onCompleted, which therefore runs once however many items there are, and not at
        // all when there are none.
        for (var i = 0; i < m_counterItems.Length; i++) sequence.Join(m_counterItems[i].ShowAnimation(i == m_counterItems.Length - 1 ? onCompleted : null));
        return sequence;
    }

    /// <param name="target">Where it is when the flight begins counts: it may still move now.</param>
    public virtual Sequence TransferAnimation(Node target, Action? onStepCompleted)
    {
        var sequence = new Sequence(this).Append(m_counterScaleRoot.ScaleTo(0, m_counterHideDuration).SetEase(m_counterHideEase));
        // Item i waits m_transferInterval * i. With the defaults and three items they set off
        // after 0, 0.1 and 0.2 seconds, and the last lands at 0.2 + 0.4 = 0.6. onStepCompleted
        // runs once per picture, whatever number the counter shows.
        for (var i = 0; i < m_counterItems.Length; i++) sequence.Join(TransferItemAnimation(m_counterItems[i], target, m_transferInterval * i, onStepCompleted));
        return sequence;
    }

    /// <summary>The flight of what a lost level takes.</summary>
    public virtual Sequence TransferFailedAnimation(Node target, Action? onStepCompleted) => TransferAnimation(target, onStepCompleted);

    protected virtual Sequence TransferItemAnimation(ResultPopupProgressFlyItemWidget item, Node target, float delay, Action? onStepCompleted)
    {
        // The start is filled in only when the sequence runs, because the picture may still be
        // moving when the sequence is built. The target's position is read again at every step, so
        // the flight follows a target that moves.
        var (picture, start) = (item.TargetTransform.Node, Vector3.Zero);
        return new Sequence()
            .Append(() =>
            {
                picture.ActiveSelf = true;
                start = picture.Position;
            })
            .AppendPause(delay)
            .Append(Tween.FromTo(0f, 1f, m_transferDuration, share => picture.Position = Vector3.Lerp(start, target.Position, share)).SetEase(m_transferEase))
            .Append(() =>
            {
                picture.ActiveSelf = false;
                onStepCompleted?.Invoke();
            });
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

/// <summary>Something small grows out of nothing, a little too far and back.</summary>
public sealed record FlyBounce(float InValue = 1.1f, float InDuration = 0.15f, float OutDuration = 0.1f)
{
    public TweenEase InEase { get; init; } = TweenEase.OutQuad;
    public TweenEase OutEase { get; init; } = TweenEase.InOutSine;

    /// <summary>
    /// Starts from whatever scale the node has, so it must be at zero to grow out of nothing; the
    /// Prepare methods see to that. With the defaults it reaches 1.1 and is back at 1 after 0.25
    /// seconds.
    /// </summary>
    internal Sequence Play(Node node) => new Sequence()
        .Append(node.ScaleTo(InValue, InDuration).SetEase(InEase))
        .Append(node.ScaleTo(1, OutDuration).SetEase(OutEase));
}
