/*
 * Plays a demonstration while the panel is shown and lets the close button act in two stages.
 * ShowPanel tags the sequence with this panel as its id; OnCloseButton uses that id to ask whether
 * it still plays, and HidePanel to stop it. Showing and hiding are each reported to analytics
 * before the base class acts.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Game.Analytics;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Board;

/// <summary>Shows once how a sheet is used. An impatient press ends the demonstration, the next one the panel.</summary>
public sealed class CipherSheetTutorialPanel : BaseEventTutorialPanel, IExplanation
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal Func<Sequence> m_demonstration = null!;

    [Inject] readonly IAnalytics m_analytics = null!;

    public override void ShowPanel(bool showInstant)
    {
        Report("tutorial_start_step", "paper_hint_unlock_popup_show");
        base.ShowPanel(showInstant);
        m_demonstration().SetId(this);
        m_closeButton.AddListener(OnCloseButton);
        m_closeButton.ShowWidget();
    }

    public override void HidePanel(bool hideInstant)
    {
        Report("tutorial_complete_step", "paper_hint_unlock_popup_close");
        base.HidePanel(hideInstant);
        m_closeButton.RemoveListener(OnCloseButton);
        Tweens.Kill(this);
    }

    void OnCloseButton()
    {
        // A press during the demonstration jumps to its end and keeps the listener, so the
        // following press can close the panel.
        if (Tweens.IsPlaying(this))
        {
            Tweens.Kill(this, complete: true);
            return;
        }
        // Taken off before closing, so a further press can't call OnClosePanel again while the
        // panel goes away.
        m_closeButton.RemoveListener(OnCloseButton);
        OnClosePanel();
    }

    void Report(string eventName, string step) => m_analytics.CustomEvent(eventName, new() { ["step_number"] = "010", ["step_name"] = step, ["type"] = "paper_hint" });
}
