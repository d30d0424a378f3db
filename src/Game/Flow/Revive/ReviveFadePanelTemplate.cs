using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui.Popups;

sealed class ReviveFadePanelTemplate : Template<ReviveFadePanel>
{
    protected override Node Build(ReviveFadePanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.PopupOrder - 1);
        return new("ReviveFadePanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            (panel.m_backgroundSource = new Shape()),
            new WindowGround(),
            new HoleMask(),
            new Node("Hole", rect: panel.m_maskRoot = UiRect.Box(0, 0)) { new Shape { Corners = 40 }, new Hole() },
        };
    }
}
