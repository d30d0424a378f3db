/*
 * Puts a title, a warning and the tournament's counters above the currency widgets from
 * OutOfMistakesTemplates, and hands the panel the widgets that its ShowPanel fills.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Streak;

sealed class StreakTournamentLoseProgressPanelTemplate : Template<StreakTournamentLoseProgressPanel>
{
    protected override Node Build(StreakTournamentLoseProgressPanel panel) => panel.Build(StreakTournamentKit.Badge(),
    [
        Kit.Title("streak.at_stake"),
        Kit.Message(out _, "streak.at_stake_note", 40),
        StreakTournamentStatsWidget.Create(UiRect.Box(100, 180), Kit.PaleSky, out panel.m_stats),
        .. OutOfMistakesTemplates.Currencies(out panel.m_failStatsWidget, out panel.m_stakes, out panel.m_currencyContainerResizer),
    ]).InStreakStyle();
}
