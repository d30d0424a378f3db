using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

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
