/*
 * Builds the overtaken popup from icon, title, message and two buttons, leaving title and icon
 * empty for the panel to fill when it is shown.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersOvertakenPanelTemplate : Template<DuelTowersOvertakenPanel>
{
    protected override Node Build(DuelTowersOvertakenPanel panel)
    {
        var stay = Kit.PlainButton("duel.read_on", out var button).With(out panel.m_stayButton);
        // The back key reads on; leaving the level takes a touch on the main button.
        stay.Add(new BackKey(button));
        return Kit.Popup(panel,
            EventKit.Stage(UiRect.Box(100, 300), (panel.m_iconWidget = new()).Build(UiRect.Box(240, 240))),
            Kit.Text("", 60, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine(),
            Kit.Message(out _, "duel.overtaken", 40),
            Kit.MainButton("duel.to_towers", out _).With(out panel.m_leaveButton),
            stay);
    }
}
