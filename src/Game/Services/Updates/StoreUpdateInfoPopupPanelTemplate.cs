/*
 * Builds the info popup with its fixed texts and a single button, which the back key is tied to as
 * well.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class StoreUpdateInfoPopupPanelTemplate : Template<StoreUpdateInfoPopupPanel>
{
    protected override Node Build(StoreUpdateInfoPopupPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("info", Kit.Teal),
            Kit.Title("update_popup_tooltip_title"),
            Kit.Message(out _, "update_popup_tooltiptext"),
            Kit.MainButton("Ok", out panel.m_backButton));
        panel.m_backButton.Node.Add(new BackKey(panel.m_backButton));
        // The same layer as the update popup it is opened from; a lower one would put it
        // underneath.
        panel.m_layerOrder = AppStoreUpdatePopupPanel.LayerOrder;
        return root;
    }
}
