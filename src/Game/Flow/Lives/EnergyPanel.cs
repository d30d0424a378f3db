using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public sealed class EnergyPanelData : UIPanelData
{
    public bool ShowTimer { get; set; }
    public bool ShowPlusButton { get; set; }
}

/// <summary>The player's lives above a popup that is about them, where no menu shows them.</summary>
public sealed class EnergyPanel : UiPanelAnimated<EnergyPanelData>
{
    [Wired] internal EnergyCounterWidget m_energyCounterWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_energyCounterWidget.UpdateTimerState(Data?.ShowTimer == true);
        m_energyCounterWidget.ShowWidget();
        m_energyCounterWidget.SetPlusButtonActive(Data?.ShowPlusButton == true);
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_energyCounterWidget.HideWidget();
        base.HidePanel(hideInstant);
    }
}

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
