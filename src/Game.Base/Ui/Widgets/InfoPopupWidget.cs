/*
 * Shows and hides a bubble through a reactive flag and tweens that carry the widget as their id.
 * Show and Hide flip the flag first, then start the animation, so IsShowing is already false while
 * the bubble is still shrinking. A repeated call does nothing.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A bubble that swells out of its place on a screen and goes by itself after a while.</summary>
public class InfoPopupWidget : UIWidget
{
    [Wired] internal Node m_animatedRoot = null!;
    internal bool m_autoHide = true;
    internal float m_showingDuration = 3;
    internal TweenScaleParameters m_showParameters = Kit.PopIn(), m_hideParameters = Kit.PopOut();

    readonly ReactiveProperty<bool> m_isShowing = new();

    public ReadOnlyReactiveProperty<bool> IsShowing => m_isShowing;

    public virtual void Show()
    {
        if (m_isShowing.Value) return;
        m_isShowing.Value = true;
        PlayShowAnimation();
    }

    public virtual void Hide()
    {
        if (!m_isShowing.Value) return;
        m_isShowing.Value = false;
        PlayHideAnimation();
    }

    protected override void InternalDeinitialization() => Tweens.Kill(this);

    protected virtual void PlayShowAnimation()
    {
        // Drops a hide still under way, whose last step would switch the root off again.
        Tweens.Kill(this);
        m_animatedRoot.ActiveSelf = true;
        var sequence = new Sequence(this).Append(m_animatedRoot.DOScale(m_showParameters, reset: true));
        // The pause starts once the bubble has grown, so 3 means three seconds at full size.
        if (m_autoHide) sequence.AppendPause(m_showingDuration).Append(Hide);
    }

    protected virtual void PlayHideAnimation()
    {
        Tweens.Kill(this);
        new Sequence(this).Append(m_animatedRoot.DOScale(m_hideParameters)).Append(() => m_animatedRoot.ActiveSelf = false);
    }
}
