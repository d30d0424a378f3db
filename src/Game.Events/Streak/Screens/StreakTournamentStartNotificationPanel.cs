/*
 * Announces the tournament, then shows its counters and the time left. If Announce gives nothing
 * back, the panel closes at once and sends no report. OnGoClick marks the matching panel as seen,
 * saves that, and asks for the tournament's popup before the base class handles the click.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Streak;

/// <summary>Announces a streak tournament, and so starts it.</summary>
public sealed class StreakTournamentStartNotificationPanel : EventStartNotificationPanel
{
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;
    [Wired] internal TimeLeftWidget m_timer = null!;

    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentAnalytics Analytics { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] StreakTournamentDataModel Model { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Announce() is not { } running)
        {
            OnCloseClick();
            return;
        }
        // Comes after Announce, since the counters and the time belong to the tournament it
        // starts.
        m_stats.Show();
        m_timer.Follow(Provider.GetDurationToEnd);
        Analytics.SendTournamentEvent(running, TournamentReports.PopupShow);
    }

    protected override void OnGoClick()
    {
        // Who takes part, and for what, has just been told.
        Model.Data.IsMatchingPanelShowed = true;
        Model.Save();
        Popups.ForceShowPopup(Provider.GetTournamentPopupStackData(forceShow: true));
        base.OnGoClick();
    }
}
