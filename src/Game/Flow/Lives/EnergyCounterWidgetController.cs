namespace Zarnock.Game.Flow;

/// <summary>Knows the counter of lives that is on the screen, for popups that need it above them.</summary>
public sealed class EnergyCounterWidgetController
{
    EnergyCounterWidget? m_energyCounterWidget;

    public bool IsCounterWidgetShowing => m_energyCounterWidget is not null;

    /// <summary>The last one to come is the one.</summary>
    public void RegisterCounter(EnergyCounterWidget widget) => m_energyCounterWidget = widget;

    public void UnregisterCounter(EnergyCounterWidget widget)
    {
        if (m_energyCounterWidget == widget) m_energyCounterWidget = null;
    }

    public EnergyCounterWidget? GetCounterWidget() => m_energyCounterWidget;

    public void SetCounterLayoutState(bool isSelected, int layer) => m_energyCounterWidget?.SetLayoutState(isSelected, layer);

    public void SetCounterPlusButtonActive(bool status) => m_energyCounterWidget?.SetPlusButtonActive(status);
}
