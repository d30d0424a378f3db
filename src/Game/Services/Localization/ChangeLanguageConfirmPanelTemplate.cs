/*
 * Builds the confirmation popup, with a thin bar between the two questions, and fills the panel's
 * text and button fields through the out parameters.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class ChangeLanguageConfirmPanelTemplate : Template<ChangeLanguageConfirmPanel>
{
    protected override Node Build(ChangeLanguageConfirmPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("globe", Kit.Teal),
            Kit.Message(out panel.m_currentLanguageText),
            Kit.Box(UiRect.Box(100, 3), Kit.Track),
            Kit.Message(out panel.m_selectedLanguageText),
            Kit.MainButton("Ok", out panel.m_applyButton),
            Kit.CloseButton(out panel.m_denyButton));
        // Possible only after the popup is built, since the text doesn't exist before.
        panel.m_selectedLanguageText.Color = Kit.Ink;
        return root;
    }
}
