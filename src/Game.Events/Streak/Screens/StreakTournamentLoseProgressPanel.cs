/*
 * Adds the tournament's counters, the fail stats and the level's stakes to the shared warning
 * about lost progress, and gives its revive offer a placement name of its own.
 */
using Zarnock.Engine;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

/// <summary>Warns a player who is about to give up a level that the tournament goes with it.</summary>
public sealed class StreakTournamentLoseProgressPanel : LoseProgressPopupPanel
{
    public const string RevivePlacement = "streak_tournament_revive_level";

    [Wired] internal StreakTournamentStatsWidget m_stats = null!;
    [Wired] internal FailStatsWidget m_failStatsWidget = null!;
    [Wired] internal LevelStakes m_stakes = null!;
    [Wired] internal RootWithChildrenAdaptiveResizer m_currencyContainerResizer = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_stats.Show();
        // Data must be set before the panel is shown.
        m_failStatsWidget.Show(Data!.LevelId);
        m_stakes.Show(Data.LevelData);
        // Comes last, when the widgets above have their contents.
        m_currencyContainerResizer.Resize();
    }

    protected override string GetReviveAnalyticsPlacement() => RevivePlacement;
}
