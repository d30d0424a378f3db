using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Explains an event with a moving picture. That is played once; a click skips it, and the next one closes the panel.</summary>
public abstract class DailyTournamentInfoPanel : BaseEventTutorialPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal Animator m_animator = null!;
    internal float m_animationDuration = 2;
    bool m_isAnimationShowed;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => OnCloseClick());
        if (IsPanelShown())
        {
            CompleteAnimation();
            return;
        }
        new Sequence(this).AppendPause(m_animationDuration).Append(() => m_isAnimationShowed = true);
    }

    public override void HidePanel(bool hideInstant)
    {
        Tweens.Kill(this);
        base.HidePanel(hideInstant);
    }

    /// <summary>The player has seen it before.</summary>
    protected abstract bool IsPanelShown();

    protected abstract void MarkPanelAsShowed();

    /// <summary>It counts as seen only now: the game may be ended while it lies on the screen.</summary>
    protected override void OnClosePanel()
    {
        if (!IsPanelShown()) MarkPanelAsShowed();
        base.OnClosePanel();
    }

    protected virtual void CompleteAnimation()
    {
        m_isAnimationShowed = true;
        Tweens.Kill(this, complete: true);
        m_animator.Seek(1);
    }

    void OnCloseClick()
    {
        if (m_isAnimationShowed) OnClosePanel();
        else CompleteAnimation();
    }
}
