/*
 * Lays out the nodes of AlbumSpecialLayerPanel and fills the fields that its ShowPanel reads: the
 * text, the root for lifted buttons and the cancel button. Text and root start empty, because
 * their content comes only with the data.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

sealed class AlbumSpecialLayerPanelTemplate : Template<AlbumSpecialLayerPanel>
{
    protected override Node Build(AlbumSpecialLayerPanel panel)
    {
        var cancel = Kit.PlainButton("album.not_now", out panel.m_defaultButton, UiRect.Box(620, 150, 0, 150, Anchor.Bottom)).With(out panel.m_cancelButton);
        // The back key is tied to the cancel button, so both ways out end in the same action.
        cancel.Add(new BackKey(panel.m_defaultButton));
        panel.m_layerOrder = Kit.PopupOrder;
        return new("AlbumSpecialLayerPanel", rect: UiRect.Fill())
        {
            panel,
            Kit.Dim(out _, Kit.DimWithoutCard),
            Kit.Text("", 56, out panel.m_messageText, FontWeight.Bold, Color.White, UiRect.Row(160, -420, left: 80, right: 80)),
            (panel.m_contentRoot = new("Lifted", rect: UiRect.Fill())),
            cancel,
        };
    }
}
