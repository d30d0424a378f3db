using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

public class BaseEventTutorialPanelData : UIPanelData
{
    public bool ShowCloseButton { get; set; }

    /// <summary>The name of the event.</summary>
    public string TutorialDetails { get; set; } = "";

    /// <summary>Called once, when the panel closes.</summary>
    public Action? OnEventPanelHide { get; set; }
}

/// <summary>Explains something, and tells whoever opened it when the player has read it.</summary>
public abstract class BaseEventTutorialPanel : UiPanelAnimated<BaseEventTutorialPanelData>
{
    protected virtual void OnClosePanel()
    {
        var onHide = Data?.OnEventPanelHide;
        Data?.OnEventPanelHide = null;
        onHide?.Invoke();
        InvokeHidePanel();
    }
}
