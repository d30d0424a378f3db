/*
 * Lays out the waiting popup in one expression, with the timer, prize and buttons reaching the
 * panel's fields through out arguments. The picture and the amount start empty, and ShowPanel
 * fills them and sets the video button's text. The main button does the same as the cross: both
 * just close the panel.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

sealed class UnlockStreakTournamentPanelTemplate : Template<UnlockStreakTournamentPanel>
{
    protected override Node Build(UnlockStreakTournamentPanel panel) => Kit.BadgePopup(panel, StreakTournamentKit.Badge("restart"),
        Kit.Title("streak.again"),
        EventKit.Stage(UiRect.Box(100, 300),
            TimeLeftWidget.Create(UiRect.Row(100, 60, 0.5f), out panel.m_timer, size: 68, Kit.Ink),
            ContestKit.Picture("", UiRect.Box(90, 90, -60, -70), out panel.m_rewardImage),
            Kit.Text("", 52, out panel.m_rewardCounterText, FontWeight.ExtraBold, rect: UiRect.Box(200, 80, 96, -70), alignment: HorizontalAlignment.Left)),
        Kit.Message(out _, "streak.again_note", 40),
        Kit.MainButton("Ok", out _).With(out panel.m_waitButton),
        Kit.SecondButton(UiRect.Box(100, 150), out _, NoticeSign.CreateWithText(52)).With(out panel.m_rwButton).Priced(),
        EventKit.CloseCross(out panel.m_closeButton)).InStreakStyle();
}
