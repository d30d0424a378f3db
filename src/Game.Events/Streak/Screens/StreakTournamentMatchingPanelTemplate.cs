/*
 * Builds the matching panel from the counters and three rows of faces, with the player in the
 * middle of the second row.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Streak;

sealed class StreakTournamentMatchingPanelTemplate : Template<StreakTournamentMatchingPanel>
{
    /// <summary>
    /// Odd, so that a row has a true middle: 7 / 2 gives place 3.
    /// </summary>
    const int InRow = 7;

    protected override Node Build(StreakTournamentMatchingPanel panel)
    {
        var stats = StreakTournamentStatsWidget.Create(UiRect.Box(100, 180), Kit.PaleSky, out panel.m_stats);
        stats.Add(new CanvasGroup());
        return ContestKit.InfoPopup(panel, "streak.matching", "common.continue", stats, Row(0), Row(1), Row(2)).InStreakStyle();
    }

    /// <summary>
    /// Each row begins three faces further on, so that they differ: row 0 with face 0, row 1 with
    /// 3, row 2 with 6.
    /// </summary>
    static Node Row(int row) => new("Crowd", rect: UiRect.Box(100, 96))
    {
        new CanvasGroup(), new RowLayout { Alignment = Anchor.Center, Spacing = 14 },
        Enumerable.Range(0, InRow).Select(i => (row, i) == (1, InRow / 2)
            ? StreakTournamentKit.PlayerFace(UiRect.Box(116, 116))
            : StreakTournamentKit.Face((row * 3 + i) % InRow, UiRect.Box(92, 92))),
    };
}
