using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

/// <summary>How the player left a popup of the stack. Anything but <c>Close</c> ends the run: the player wants to play.</summary>
public enum EStackablePanelCloseAction
{
    Close = 0,
    Play = 1,
    ToMenuAndPlay = 2,
}

/// <summary>A popup that says how it was closed, so that the next one of the stack can follow.</summary>
public interface IStackablePanel
{
    void InitData(StackablePanelData data);
}

public abstract class StackablePanel : StackablePanelWithData<UIPanelData>;
