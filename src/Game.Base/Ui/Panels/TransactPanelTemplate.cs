/*
 * Builds the sheet as a full-size root with the cover as its child, because the panel's animations
 * find that child by CoverName and move it.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

sealed class TransactPanelTemplate : Template<TransactPanel>
{
    public const string CoverName = "Cover";

    protected override Node Build(TransactPanel panel)
    {
        panel.m_layerOrder = Kit.CoverOrder;
        return new("TransactPanel", rect: UiRect.Fill())
        {
            panel,
            new Node(CoverName, rect: UiRect.Fill()) { new Shape { Color = Kit.Paper, Reach = new(Left: WindowGround.Everywhere, Right: WindowGround.Everywhere) } },
        };
    }
}
