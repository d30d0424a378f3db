using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

public sealed class BaseEventTutorialPanelData : UIPanelData
{
    /// <summary>False has the player go through all of it.</summary>
    public bool ShowCloseButton { get; init; } = true;

    /// <summary>The name of the event.</summary>
    public string TutorialDetails { get; init; } = "";

    public Action? OnEventPanelHide { get; set; }
}

/// <summary>Explains an event, and tells who opened it when it closes.</summary>
public abstract class BaseEventTutorialPanel : UiPanelAnimated<BaseEventTutorialPanelData>, ILevelPresentation
{
    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // The first time, it comes right behind a click that asked for something else.
        ArrivalGuard.PutOver(Node);
    }

    protected virtual void OnClosePanel()
    {
        var closed = Data?.OnEventPanelHide;
        Data?.OnEventPanelHide = null;
        closed?.Invoke();
        InvokeHidePanel();
    }
}
