using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>The main panel of an event. Showing it starts the event; the first time, the event is announced and explained over it.</summary>
public abstract class BaseEventPanel : AbstractEventPanel
{
    [Inject] protected EventsStorageModel Storage { get; private set; } = null!;
    [Inject] protected EventAnalyticsProvider EventAnalytics { get; private set; } = null!;
    [Inject] protected EventPanelShowProcessor Panels { get; private set; } = null!;
    [Inject] protected GetItemAnalyticsService ItemAnalytics { get; private set; } = null!;
    [Inject] protected PoolablePanelsPresenter Menus { get; private set; } = null!;

    /// <summary>Stays readable when the event is finished while the panel is shown.</summary>
    protected EventStorageData Record { get; private set; } = null!;

    public sealed override void ShowPanel(bool showInstant)
    {
        if (!Events.IsEventStartedById(EventId)) EventModule.StartEvent(EventId);
        base.ShowPanel(showInstant);
        if (GetEventData() is not { } data)
        {
            // It ended while this panel waited for its turn.
            Record = new();
            OnCloseButtonClicked();
            return;
        }
        Record = data;
        InitializePanelElements();
        SignalBus.TryFire(new EventPanelShowedSignal(Events.GetEventCategory(EventName), EventName, EventId));
        EventAnalytics.SendEventPanelOpened(data);
        TryOpenEventPopups();
    }

    /// <summary>The event runs by now.</summary>
    protected abstract void InitializePanelElements();

    protected virtual void OnCloseButtonClicked() => OnClosePanel(EStackablePanelCloseAction.Close);

    protected override void OnClosePanel(EStackablePanelCloseAction action)
    {
        var eventName = EventName;
        base.OnClosePanel(action);
        SignalBus.TryFire(new EventPanelClosedSignal(eventName));
    }

    protected virtual bool NeedShowInfoPopup() => !Storage.Data.StartedEventNamesList.Contains(EventName);
    protected virtual bool ShowTutorialPanelCloseButton() => true;

    /// <summary>Also when there was no need to open it.</summary>
    protected virtual void TutorialPanelClosed() { }

    protected virtual void OpenInfoPopup()
    {
        if (!TryShow(EEventResourcesType.EventTutorialPanel, CreateTutorialPanelData())) EndRules(EventName);
    }

    protected BaseEventTutorialPanelData CreateTutorialPanelData()
    {
        var eventName = EventName;
        return new() { ShowCloseButton = ShowTutorialPanelCloseButton(), TutorialDetails = eventName, OnEventPanelHide = () => EndRules(eventName) };
    }

    protected string GetAnalyticsPlacement() => Events.GetEventSettings(EventName)?.AnalyticsPlacement ?? "";

    /// <summary>The time is up: this panel makes way for the event's last.</summary>
    protected void ShowExpiredPanel()
    {
        HideRules();
        Panels.RemoveFromStack(EventName, EEventResourcesType.EventPanel, EEventResourcesType.EventFinishPanel);
        Panels.ShowEventFinishPanelForStack(EventName, EventId);
        OnCloseButtonClicked();
    }

    /// <summary>They, or the invitation, may lie open when the event ends, and would stay behind.</summary>
    protected virtual void HideRules()
    {
        foreach (var type in (ReadOnlySpan<EEventResourcesType>)[EEventResourcesType.EventTutorialPanel, EEventResourcesType.EventNotificationPanel])
            UIManager.HidePanel(Panels.GetResourcesPanelGuid(EventName, type));
    }

    void TryOpenEventPopups()
    {
        if (Record.IsFirstStart)
        {
            Record.IsFirstStart = false;
            Storage.Save();
            var notification = new EventStartNotificationPanelData(EventName, EventId)
            {
                OnPanelClosed = IfStillShown(TryOpenInfoPopup),
                OnDeclined = IfStillShown(OnCloseButtonClicked),
            };
            if (TryShow(EEventResourcesType.EventNotificationPanel, notification)) return;
        }
        TryOpenInfoPopup();
    }

    void TryOpenInfoPopup()
    {
        if (NeedShowInfoPopup()) OpenInfoPopup();
        else EndRules(EventName);
    }

    /// <summary>They were read, or there was no need to. Not sooner: the game may be ended while they lie on the screen.</summary>
    void EndRules(string eventName)
    {
        Storage.MarkAsExplained(eventName);
        IfStillShown(TutorialPanelClosed)();
    }

    bool TryShow(EEventResourcesType type, UIPanelData data)
    {
        var panelId = Panels.GetResourcesPanelGuid(EventName, type);
        if (panelId != "") UIManager.ShowPanel(panelId, data);
        return panelId != "";
    }

    /// <summary>The time may run out behind a popup.</summary>
    Action IfStillShown(Action action) => () =>
    {
        if (State is PanelState.Showing or PanelState.Show) action();
    };
}
