/*
 * Builds the nodes of the win popup and hands its widgets to the panel's fields on the way. The
 * faces, picture and amount lie under one prize node beside the reward chain, so the panel can
 * hide them together before the rewards play. Texts and sprite stay empty here, because the panel
 * sets them when it opens.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

sealed class StreakTournamentWinPanelTemplate : Template<StreakTournamentWinPanel>
{
    protected override Node Build(StreakTournamentWinPanel panel)
    {
        panel.m_participantsRoot = new("Winners", rect: UiRect.Row(110, -30))
        {
            new RowLayout { Alignment = Anchor.Center, Spacing = 10 }, StreakTournamentKit.PlayerFace(UiRect.Box(110, 110)),
        };
        panel.m_prizeRoot = new("Prize", rect: UiRect.Fill())
        {
            panel.m_participantsRoot,
            ContestKit.Picture("", UiRect.Box(240, 240, -100, -60), out panel.m_rewardImage),
            Kit.Text("", 96, out panel.m_rewardText, FontWeight.ExtraBold, rect: UiRect.Box(260, 130, 150, -60), alignment: HorizontalAlignment.Left).OneLine(),
        };
        var video = NoticeSign.CreateWithText(52);
        // The search takes in inactive nodes too, and the ! relies on the sign having such a text:
        // the panel writes the extra reward into it.
        panel.m_extraRewardField = video.FindBelow<Glyphora>(inactive: true)!;

        return Kit.BadgePopup(panel, StreakTournamentKit.Badge("trophy"), Kit.Title("streak.won"),
            EventKit.Stage(UiRect.Box(100, 500), panel.m_prizeRoot, RewardTemplates.Chain(UiRect.Box(0, 0), out panel.m_rewardWidget)),
            Kit.Message(out panel.m_winningText, size: 40),
            Kit.MainButton("streak.take", out _).With(out panel.m_okButton),
            Kit.SecondButton(UiRect.Box(100, 150), out _, video).With(out panel.m_openAdsRewardsButton).Priced(),
            EventKit.CloseCross(out panel.m_closeButton)).AboveEventPanels(panel).InStreakStyle();
    }
}
