using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Streak;

/// <summary>The same warning as one of several offers to go on.</summary>
public sealed class StreakTournamentLosePopup : RevivePopup
{
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_headerText.SetText(Terms.Translate("streak.at_stake"));
        m_stats.Show();
    }
}
