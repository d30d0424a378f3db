/*
 * Builds the version panel as a box in the bottom right corner, with the version and the time side
 * by side in it.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class BuildVersionPanelTemplate : Template<BuildVersionPanel>
{
    protected override Node Build(BuildVersionPanel panel)
    {
        // One above the cover's order, so that the version can be read over it too.
        panel.m_layerOrder = Kit.CoverOrder + 1;
        // Both texts fill the same box and differ in their left inset, 22 and 232, which leaves
        // the version 210 units before the time begins.
        return new("BuildVersionPanel", rect: UiRect.Fill())
        {
            panel,
            Kit.Box(UiRect.Box(420, 44, -12, 12, Anchor.BottomRight), Kit.Ink.WithAlpha(0.7f), Corners.Round,
                Kit.Text("", 26, out panel.m_versionTextName, FontWeight.SemiBold, Color.White, UiRect.Fill(left: 22), HorizontalAlignment.Left),
                Kit.Text("", 26, out panel.m_timeText, FontWeight.SemiBold, Color.White, UiRect.Fill(left: 232), HorizontalAlignment.Left)),
        };
    }
}
