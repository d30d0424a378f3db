/*
 * Leads through the rule cards and serves two uses. As a tutorial it has no close button and
 * reports the start and end of each card; as plain information it can be closed and reports
 * nothing. OnPageChanged keeps the button's text and the reported step in line with the page.
 */
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The rules of the tournament on three cards. The first time they are gone through to the end.</summary>
public sealed class TournamentTutorialPanel : BaseEventTutorialPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_continueButton = null!;
    [Wired] internal EventPagesWidget m_pages = null!;
    [Wired] internal TutorialStepEventAnalytics m_stepAnalytics = null!;

    /// <summary>The farthest that was seen, from 1.</summary>
    int m_step;

    bool m_isTutorial;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Missing data counts as plain information.
        m_isTutorial = Data?.ShowCloseButton == false;
        m_stepAnalytics.SetTutorialDetails(Data?.TutorialDetails ?? "");
        m_closeButton.Node.ActiveSelf = !m_isTutorial;
        // With the close button hidden, the back key presses continue instead.
        if (m_isTutorial) m_continueButton.Node.Add(new BackKey(m_continueButton.m_targetButton));

        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel());
        Subscribe(m_continueButton.EventButtonClick, _ => ProcessApply());
        m_pages.PageChanged += OnPageChanged;
        // Called by hand for the first card, to set the button's text and start step 1.
        OnPageChanged(0);
    }

    protected override void OnClosePanel()
    {
        EndStep();
        base.OnClosePanel();
    }

    void ProcessApply()
    {
        if (m_pages.CurrentPage + 1 < m_pages.Count) m_pages.SelectPage(m_pages.CurrentPage + 1);
        else OnClosePanel();
    }

    void OnPageChanged(int page)
    {
        m_continueButton.SetText(Terms.Translate(page + 1 < m_pages.Count ? "common.continue" : "event.got_it"));
        // Reports skipped cards too: from page 0 to 2 it ends 1, starts and ends 2, and starts 3.
        // Going back reports nothing.
        while (m_isTutorial && m_step <= page)
        {
            EndStep();
            m_stepAnalytics.SendStartStepAnalytics(++m_step, $"card_{m_step}");
        }
    }

    void EndStep()
    {
        if (m_step > 0) m_stepAnalytics.SendEndStepAnalytics(m_step, $"card_{m_step}");
    }
}
