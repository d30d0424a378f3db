/*
 * Drives the counter and animations of a bomb's marker, whose visible parts are held by an
 * ActiveBombViewContext. Init saves the default states that ResetView goes back to, so it must run
 * before any animation, and Dispose lets them go. The tweens carry this object as their id, so
 * StopTweens can end whatever is running. Two flags keep the endless alert pulse apart from the
 * one-shot animations, which pass their callbacks through Block.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

public sealed class BombMarkerPool : NodePool<BombMarkerOnScrollView>;

/// <summary>Stands on the scroll bar for an active bomb that is out of sight.</summary>
public sealed class BombMarkerOnScrollView : UiComponent, IDisposable
{
    [Wired] internal ActiveBombViewContext m_context = null!;
    internal BombMarkerSpawnAnimationSettings m_spawnSettings = new();
    internal TweenScaleParameters m_showParameters = Kit.PopIn(), m_hideParameters = Kit.PopOut();
    internal BombAlertAnimationSettings m_alertSettings = new();
    internal ActiveBombResolveAnimationSettings m_resolveSettings = new();
    /// <summary>
    /// Both ends of the frame's tint are clear, so the colour step of the shared revive sequence
    /// gives the marker's frame no colour.
    /// </summary>
    internal ReviveBombAnimationSettings m_reviveSettings = new() { FrameColorParameters = TweenSets.Tint(Color.Clear, Color.Clear, 0.4f) };

    /// <summary>
    /// The first is held by Block while a one-shot animation runs; the second stops a second pulse
    /// from being laid over the first.
    /// </summary>
    bool m_isAnimationBlocked, m_isAlertPlaying;

    public UiRect Root => Rect;
    public bool IsShowed { get; private set; }

    public void Init()
    {
        m_context.SaveDefaultStates();
        ResetView();
    }

    public void Dispose()
    {
        // The view is reset while the saved states still exist; they are released only at the end.
        StopAllAnimations();
        (IsShowed, m_isAnimationBlocked) = (false, false);
        m_context.DisposeSaves();
    }

    public void SetCounter(int count) => m_context.SetCounter(count);

    /// <summary>A new bomb is active: a ring runs out from the marker.</summary>
    public void PlaySpawnAnimation(Action? callback)
    {
        // A refused call drops its callback too.
        if (m_isAnimationBlocked) return;
        Appear();
        new Sequence(this)
            .Append(m_context.AlarmRoot.Node.DOScale(m_spawnSettings.AlarmScaleParameters, reset: true))
            .Join(m_context.InnerCircleSource.Node.DOScale(m_spawnSettings.InnerCircleScaleParameters, reset: true))
            .Join(m_context.FrameSource.Node.DOScale(m_spawnSettings.RingScaleParameters, reset: true))
            .Join(m_context.FrameSource.DOFade(m_spawnSettings.RingFadeParameters, reset: true))
            .OnComplete(Block(callback));
    }

    public void PlayShowAnimation(Action? callback)
    {
        Appear();
        m_context.AlarmRoot.Node.DOScale(m_showParameters, reset: true).SetId(this).OnComplete(Block(callback));
    }

    public void PlayHideAnimation()
    {
        StopTweens();
        // Cleared at once, not when the tween ends, so that a scroll during the hiding can already
        // bring the marker back.
        IsShowed = false;
        m_context.AlarmRoot.Node.DOScale(m_hideParameters).SetId(this).OnComplete(Block(ResetView));
    }

    public void PlayAlertAnimation()
    {
        if (m_isAlertPlaying || m_isAnimationBlocked) return;
        m_isAlertPlaying = true;
        BombsAnimationSequence.PlayAlertSequence(m_alertSettings, m_context, this);
    }

    public void StopAlertAnimation(bool resetState)
    {
        if (!m_isAlertPlaying || m_isAnimationBlocked) return;
        StopTweens();
        m_context.EndAlert(m_alertSettings, resetState);
    }

    public void SetAlertState() => m_context.SetAlertState(m_alertSettings);
    public void ResetAlertState() => m_context.ResetAlertState();

    public void PlayResolveAnimation(Action? callback)
    {
        StopAlertAnimation(resetState: false);
        // StopAlertAnimation returns early when there is no pulse or the marker is blocked, so
        // other tweens are ended here.
        StopTweens();
        BombsAnimationSequence.PlayActiveBombResolveAnimation(m_resolveSettings, m_context, this, Block(callback));
    }

    public void PlayReviveAnimation(bool toAlert, Func<int> getCounter, Action? callback)
    {
        StopTweens();
        BombsAnimationSequence.PlayReviveSequence(m_reviveSettings, m_context, m_alertSettings, toAlert, getCounter, this, Block(callback));
    }

    /// <summary>At rest it is not seen.</summary>
    public void ResetView() => m_context.ResetStatesToDefault();

    public void StopAllAnimations()
    {
        // Tweens go first, or a running one would write over the states just restored.
        StopTweens();
        if (!IsDestroyed) ResetView();
    }

    protected override void OnDestroyed() => StopTweens();

    void Appear()
    {
        StopAllAnimations();
        // Must follow the reset, which leaves the marker hidden.
        IsShowed = m_context.Root.Node.ActiveSelf = true;
    }

    void StopTweens()
    {
        Tweens.Kill(this);
        m_isAlertPlaying = false;
    }

    /// <summary>Keeps the pulse away until what is returned is called.</summary>
    Action Block(Action? callback)
    {
        // Set as soon as Block is called, while the tween is still being built.
        m_isAnimationBlocked = true;
        return () =>
        {
            // Cleared before the callback, because the callback may start the alert, which
            // PlayAlertAnimation refuses while the flag is set.
            m_isAnimationBlocked = false;
            callback?.Invoke();
        };
    }
}
