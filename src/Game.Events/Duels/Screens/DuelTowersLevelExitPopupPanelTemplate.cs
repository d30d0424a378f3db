/*
 * Builds the popup that asks about giving up, with playing on as its main button and giving up as
 * the plain one.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersLevelExitPopupPanelTemplate : Template<DuelTowersLevelExitPopupPanel>
{
    protected override Node Build(DuelTowersLevelExitPopupPanel panel)
    {
        var stay = Kit.MainButton("duel.play_on", out var button).With(out panel.m_cancelButton);
        // The back key belongs to playing on, so pressing it does not give up the duel.
        stay.Add(new BackKey(button));
        return Kit.BadgePopup(panel, Kit.Badge("flag", Kit.Coral),
            Kit.Title("duel.give_up_title"),
            Kit.Message(out panel.m_messageText, size: 40),
            stay,
            Kit.PlainButton("duel.give_up", out _).With(out panel.m_confirmButton));
    }
}
