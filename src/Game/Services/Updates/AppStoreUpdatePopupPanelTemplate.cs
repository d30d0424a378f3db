/*
 * Builds the update popup for both kinds and assigns the panel's wired fields. The title and
 * message are left empty, and the close button is always built, because the panel sets the texts
 * and hides that button for a hard update when it is shown.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class AppStoreUpdatePopupPanelTemplate : Template<AppStoreUpdatePopupPanel>
{
    protected override Node Build(AppStoreUpdatePopupPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("restart", Kit.Teal),
            Kit.Text("", 64, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            Kit.Message(out panel.m_descriptionText),
            Kit.MainButton("update_popup_updatebutton", out panel.m_updateButton).Priced(),
            Kit.PlainButton("update_popup_tooltip_title", out panel.m_infoButton),
            Kit.CloseButton(out panel.m_notNowButton, "update_popup_skipbutton"));
        panel.m_layerOrder = AppStoreUpdatePopupPanel.LayerOrder;
        return root;
    }
}
