using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

sealed class EnergyPanelTemplate : Template<EnergyPanel>
{
    protected override Node Build(EnergyPanel panel)
    {
        panel.m_panelAnimation = new UIAnimationAlpha(Kit.ArriveTime);
        panel.m_layerOrder = Kit.PopupOrder + 1;
        return new("EnergyPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            // It covers the level's way back and its settings, which are out of reach under the popup.
            EnergyCounterTemplate.Build(UiRect.Box(256, 120, 34, -52, Anchor.TopLeft), out panel.m_energyCounterWidget),
        };
    }
}
