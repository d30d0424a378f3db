/*
 * Arranges the announcement as a popup with news, a scene, the timer, the counters and two
 * buttons. ShowPanel fills the timer and the counters; the news, the note and the buttons go into
 * inherited fields.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

sealed class StreakTournamentStartNotificationPanelTemplate : Template<StreakTournamentStartNotificationPanel>
{
    protected override Node Build(StreakTournamentStartNotificationPanel panel) => Kit.Popup(panel,
        EventKit.News(out panel.m_newsText), Kit.Title("streak.title"),
        EventKit.Scene(UiRect.Box(100, 510), "crossing"),
        TimeLeftWidget.Create(UiRect.Box(100, 40), out panel.m_timer),
        StreakTournamentStatsWidget.Create(UiRect.Box(100, 160), Kit.PaleSky, out panel.m_stats),
        Kit.Message(out panel.m_noteText, size: 40),
        Kit.MainButton("event.have_a_look", out _).With(out panel.m_goButton),
        EventKit.CloseCross(out panel.m_closeButton)).InStreakStyle();
}
