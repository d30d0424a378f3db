/*
 * Lays out the main panel of the streak tournament. Sky and Parts stand apart from Build because
 * the progress panel's template uses them too, which keeps both panels alike. Each part comes back
 * through an out parameter, and Build puts it into the panel's fields.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Streak;

sealed class StreakTournamentEventPanelTemplate : Template<StreakTournamentEventPanel>
{
    protected override Node Build(StreakTournamentEventPanel panel) =>
        (panel.m_lobby = new() { m_playPlacement = EInterstitialShowPlacement.StreakTournamentStart })
        .Build(panel, Sky(), ContestLobby.Title("streak.title", out _), Parts(out panel.m_timer, out panel.m_stats, out panel.m_arena)).InStreakStyle();

    public static Node Sky() => ContestLobby.Sky(Kit.PaleSky, 1000);

    /// <summary>
    /// A change of position or order here moves things in both panels.
    /// </summary>
    public static Node[] Parts(out TimeLeftWidget timer, out StreakTournamentStatsWidget stats, out StreakTournamentArena arena) =>
    [
        TimeLeftWidget.Create(UiRect.Row(50, -166), out timer),
        Kit.Text("streak.description", 38, rect: UiRect.Row(120, -260, left: 90, right: 90)).WithEvenLines(),
        StreakTournamentStatsWidget.Create(UiRect.Box(960, 200, 0, -430, Anchor.Top), Kit.CardColor, out stats),
        StreakTournamentArena.Create(UiRect.Box(960, 1300, 0, -680, Anchor.Top), out arena),
    ];
}
