/*
 * Builds the loading panel's node tree and stores the background and the spinner in the fields
 * that the panel later fades in and switches on.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

sealed class LoadingPanelTemplate : Template<LoadingPanel>
{
    protected override Node Build(LoadingPanel panel)
    {
        panel.m_layerOrder = Kit.CoverOrder;
        return new("LoadingPanel", rect: UiRect.Fill())
        {
            panel,
            (panel.m_bgImage = new Shape { Color = Kit.Paper }),
            (panel.m_loadingTransform = Kit.Spinner(140, Kit.Teal)),
        };
    }
}
