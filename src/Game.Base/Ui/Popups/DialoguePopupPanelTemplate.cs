/*
 * Builds the node tree of a popup with a confirming and a declining button, and hands the created
 * parts to the panel through out arguments, so that its code can reach them.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Popups;

sealed class DialoguePopupPanelTemplate : Template<DialoguePopupPanel>
{
    protected override Node Build(DialoguePopupPanel panel)
    {
        var confirm = Kit.ButtonText("Confirm", out panel.m_confirmButtonName, size: 56);
        var decline = Kit.ButtonText("No", out panel.m_declineButtonName, Kit.Teal);
        var no = Kit.PlainButton(UiRect.Box(100, 150), out panel.m_declineButton, decline);
        // Has to follow the line that assigns m_declineButton, since the key takes that button.
        no.Add(new BackKey(panel.m_declineButton));
        var popup = Kit.Popup(panel, Kit.Message(out panel.m_message), Kit.MainButton(UiRect.Box(100, 170), out panel.m_confirmButton, confirm), no);
        panel.m_layerOrder = Kit.WarningOrder;
        return popup;
    }
}
