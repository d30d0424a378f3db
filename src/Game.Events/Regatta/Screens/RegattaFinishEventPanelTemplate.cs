using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

sealed class RegattaFinishEventPanelTemplate : Template<RegattaFinishEventPanel>
{
    protected override Node Build(RegattaFinishEventPanel panel)
    {
        var chest = (panel.m_chest = new()).Build(RewardTemplates.Chain(UiRect.Box(0, 0), out panel.m_rewardWidget));
        panel.m_winRoot = new("Prize", rect: UiRect.Box(100, 100))
        {
            new ColumnLayout { Spacing = 10, ControlsWidth = true, ExpandsWidth = true }, new SizeFitter { Height = SizeFit.Preferred },
            chest, RewardTemplates.Row(UiRect.Box(100, 200), out panel.m_tooltip),
        };
        return Kit.BadgePopup(panel, Kit.Badge("flag", Kit.Plum),
            Kit.Text("", 64, out panel.m_resultText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            panel.m_winRoot, panel.m_loseRoot = RegattaKit.Picture(),
            Kit.Message(out panel.m_noteText, size: 40),
            Kit.MainButton("Ok", out _).With(out panel.m_okButton),
            Kit.SecondButton(UiRect.Box(100, 170), out _, NoticeSign.Create(UiRect.Box(56, 56, 44, anchor: Anchor.Left)),
                Kit.Text("", 56, FontWeight.Bold, Color.White, UiRect.Fill(left: 120, right: 150)).OneLine(),
                EventKit.Token(UiRect.Box(100, 100, -34, anchor: Anchor.Right), out panel.m_extraRewardIcon)).With(out panel.m_openAdsRewardsButton).Priced(),
            EventKit.CloseCross(out panel.m_closeButton));
    }
}
