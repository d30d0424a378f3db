using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

/// <summary>How the player left a popup of the stack. Anything but <c>Close</c> ends the run: the player wants to play.</summary>
public enum EStackablePanelCloseAction
{
    Close = 0,
    Play = 1,
    ToMenuAndPlay = 2,
}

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

/// <summary>A popup that says how it was closed, so that the next one of the stack can follow.</summary>
public interface IStackablePanel
{
    void InitData(StackablePanelData data);
}

public abstract class StackablePanelWithData<T> : UiPanelAnimated<T>, IStackablePanel where T : UIPanelData
{
    protected StackablePanelData? StackablePanelData { get; private set; }

    public virtual void InitData(StackablePanelData data) => StackablePanelData = data;

    /// <summary>Closes the panel. Its buttons call this with what the player chose.</summary>
    protected virtual void OnClosePanel(EStackablePanelCloseAction action)
    {
        StackablePanelData?.FireClosedEvent(action);
        InvokeHidePanel();
    }
}

public abstract class StackablePanel : StackablePanelWithData<UIPanelData>;
