namespace Zarnock.Game.Ui.Popups;

/// <summary>What the popup stack tells a panel that it shows.</summary>
public sealed class StackablePanelData
{
    public bool FromMenu { get; set; } = true;
    public Action<EStackablePanelCloseAction>? OnPanelClosed { get; set; }

    /// <summary>Tells, once, that the panel is closed.</summary>
    public void FireClosedEvent(EStackablePanelCloseAction action)
    {
        var closed = OnPanelClosed;
        OnPanelClosed = null;
        closed?.Invoke(action);
    }
}
