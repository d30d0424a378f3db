/*
 * Ends the tournament for a player who has not won. InitializePanel picks the note and the report
 * by whether the player lost or ran out of time, marks the tournament as finished without a win,
 * and then finishes the event. Without event data it closes at once and does none of this.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

/// <summary>Ends a streak tournament that is lost, or whose time is up.</summary>
public sealed class StreakTournamentLosePanel : BaseEventFinishPanel
{
    [Wired] internal Glyphora m_noteText = null!;

    [Inject] StreakTournamentController Controller { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentAnalytics Analytics { get; set; } = null!;

    protected override void InitializePanel()
    {
        if (GetEventData() is not { } data)
        {
            OnCloseClick();
            return;
        }
        // Not lost means that time is up, here and in the report below.
        m_noteText.SetText(Terms.Translate(Provider.IsPlayerLost ? "streak.lost_note" : "event.time_is_up"));
        Analytics.SendTournamentEvent(data, Provider.IsPlayerLost ? TournamentReports.Lose : StreakTournamentAnalytics.LoseTimeoutTournamentAction);
        // Done before FinishEvent, so that the controller has the result by then.
        Controller.MarkAsFinished(isWin: false);
        FinishEvent(sendCompletedEvent: true);
    }
}

sealed class StreakTournamentLosePanelTemplate : Template<StreakTournamentLosePanel>
{
    protected override Node Build(StreakTournamentLosePanel panel) => Kit.BadgePopup(panel, StreakTournamentKit.Badge("wave"),
        Kit.Title("streak.lost"), Kit.Message(out panel.m_noteText, size: 40),
        Kit.MainButton("Ok", out _).With(out panel.m_okButton), EventKit.CloseCross(out panel.m_closeButton)).AboveEventPanels(panel).InStreakStyle();
}
