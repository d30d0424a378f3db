/*
 * Counts the players up from zero as the panel appears, and keeps in the tournament's data that it
 * has been seen.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Events.Streak;

/// <summary>Counts those who take part as they arrive, for a player who has come without the invitation.</summary>
public sealed class StreakTournamentMatchingPanel : DailyTournamentInfoPanel
{
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;

    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_stats.Show();
        // Show has put in the number still in play, so this must follow it.
        m_stats.ShowPlayers(0);
        // The cast cuts off fractions: 99.9 still shows 99, and the full number appears only at
        // the end.
        Tween.FromTo<float>(0, Provider.GetAllParticipantsCount(), m_animationDuration, count => m_stats.ShowPlayers((int)count)).SetId(this);
        base.ShowPanel(showInstant);
    }

    protected override bool IsPanelShown() => Model.Data.IsMatchingPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsMatchingPanelShowed = true;
        Model.Save();
    }
}
