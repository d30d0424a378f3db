using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

public class AbstractEventPanelData(string eventName, string eventId) : UIPanelData
{
    public string EventName => eventName;
    public string EventId => eventId;
}

public class BaseEventPanelData(string eventName, string eventId) : AbstractEventPanelData(eventName, eventId);

public class BaseFinishEventPanelData(string eventName, string eventId) : AbstractEventPanelData(eventName, eventId);

/// <summary>Opens the panels of events. Which they are is a matter of settings.</summary>
public sealed class EventPanelShowProcessor(
    UIManager uiManager, EventResourcesConfigContainer resources, EventSettingsConfig settings, PopupStackManager popups)
{
    /// <summary>Empty when the event has no such panel.</summary>
    public string GetResourcesPanelGuid(string eventName, EEventResourcesType type) => GetResources(eventName)?.GetPanelGuid(type) ?? "";

    /// <summary>The same for what is no panel.</summary>
    public ITemplate<T>? GetTemplate<T>(string eventName, EEventResourcesType type) where T : class => GetResources(eventName)?.GetTemplate<T>(type);

    /// <param name="callback">Told whether the panel has come.</param>
    public void ShowEventPanel(string eventName, string eventId, Action<bool>? callback = null) =>
        Show(EEventResourcesType.EventPanel, new BaseEventPanelData(eventName, eventId), callback);

    public void ShowEventFinishPanel(string eventName, string eventId, Action<bool>? callback = null) =>
        Show(EEventResourcesType.EventFinishPanel, new BaseFinishEventPanelData(eventName, eventId), callback);

    /// <summary>As the next of the menu's popups, whatever else is waiting.</summary>
    public void ShowEventFinishPanelForStack(string eventName, string eventId) =>
        ForceShow(GetStackData(EEventResourcesType.EventFinishPanel, new BaseFinishEventPanelData(eventName, eventId), priority: 0));

    public PopupStackData GetStackData(EEventResourcesType type, AbstractEventPanelData data, int priority) =>
        new() { PanelGuid = GetResourcesPanelGuid(data.EventName, type), PanelData = data, Priority = priority };

    public void ForceShow(PopupStackData popup, bool isAsked = true)
    {
        popup.IgnoreCooldown = popup.IgnorePriority = popup.IgnoreSizeLimit = true;
        popups.ForceShowPopup(popup, isAsked);
    }

    /// <summary>Panels of an event that wait among the menu's popups are not needed any more.</summary>
    public void RemoveFromStack(string eventName, params ReadOnlySpan<EEventResourcesType> types)
    {
        foreach (var type in types) popups.RemovePopupFromStack(GetResourcesPanelGuid(eventName, type));
    }

    /// <param name="callback">Gets the counter once it is there; null when the event has none.</param>
    public void ShowCounterPanel<T>(string eventName, string eventId, Action<T?> callback) where T : AbstractUiPanel
    {
        if (uiManager.TryGetPanel<T>() is { } shown && uiManager.IsShow(shown.PanelId)) callback(shown);
        else Show(EEventResourcesType.EventCounterPanel, new(eventName, eventId), isShown => callback(isShown ? uiManager.TryGetPanel<T>() : null));
    }

    public void HideCounterPanel(string eventName) => uiManager.HidePanel(GetResourcesPanelGuid(eventName, EEventResourcesType.EventCounterPanel));

    EventResourcesItemConfig? GetResources(string eventName) => resources.GetEventConfigData(settings.GetEventCategory(eventName), eventName);

    void Show(EEventResourcesType type, AbstractEventPanelData data, Action<bool>? callback)
    {
        var panelId = GetResourcesPanelGuid(data.EventName, type);
        if (panelId == "")
        {
            callback?.Invoke(false);
            return;
        }
        var isShown = uiManager.IsShow(panelId);
        var command = uiManager.ShowPanel(panelId, data);
        if (isShown) callback?.Invoke(true);
        else command.Completed += (_, hasCome) => callback?.Invoke(hasCome);
    }
}
