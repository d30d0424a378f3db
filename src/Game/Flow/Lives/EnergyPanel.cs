using Zarnock.Engine;
using Zarnock.Game.Ui.Panels;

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
