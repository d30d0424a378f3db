using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

public sealed class EventStartNotificationPanelData(string eventName, string eventId) : AbstractEventPanelData(eventName, eventId)
{
    public Action? OnPanelClosed { get; set; }

    /// <summary>Called in its place when the player doesn't want to look.</summary>
    public Action? OnDeclined { get; set; }
}

/// <summary>Tells, once, that an event has begun.</summary>
public abstract class EventStartNotificationPanel : StackablePanelWithData<EventStartNotificationPanelData>
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_goButton = null!;
    [Wired] internal Glyphora m_newsText = null!;
    internal Glyphora? m_messageText, m_noteText;
    EventStorageData? m_told;

    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] EventsStorageModel Storage { get; set; } = null!;
    [Inject] IEventModule EventModule { get; set; } = null!;

    /// <summary>The event's own panel tells the rules when it is first opened.</summary>
    protected virtual bool IsExplainedLater => false;

    public override void ShowPanel(bool showInstant)
    {
        // It may take the place of a countdown that the player was about to close.
        if (!ArrivalGuard.IsOver(Node)) ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
        m_newsText.TellNews(Data!.EventName, Storage);
        m_messageText?.SetText(GetLocalizedMessageText());
        m_noteText?.SetText(Terms.Translate(Events.GetLocalizationKey(Data!.EventName, "description_key")));
        Subscribe(m_closeButton.EventButtonClick, _ => OnCloseClick());
        Subscribe(m_goButton.EventButtonClick, _ => OnGoClick());
    }

    public override void HidePanel(bool hideInstant)
    {
        if (m_told is { IsBeingTold: true })
        {
            m_told.IsBeingTold = false;
            Storage.Save();
        }
        base.HidePanel(hideInstant);
    }

    protected virtual string GetLocalizedMessageText() => Terms.Translate(Events.GetTitleKey(Data!.EventName));

    /// <summary>From now on, at the latest, the event runs. Null for one that was called off while this panel waited for its turn.</summary>
    protected EventStorageData? Announce()
    {
        m_told = EventModule.AnnounceEvent(Data!.EventId);
        m_told?.IsBeingTold = true;
        Storage.Save();
        return m_told;
    }

    protected virtual void OnCloseClick()
    {
        if (Data is { OnDeclined: { } declined } data) data.OnPanelClosed = declined;
        OnClosePanel(EStackablePanelCloseAction.Close);
    }

    protected virtual void OnGoClick() => OnClosePanel(EStackablePanelCloseAction.Close);

    protected override void OnClosePanel(EStackablePanelCloseAction action)
    {
        if (m_told is not null && !IsExplainedLater) Storage.MarkAsExplained(m_told.EventName);
        var closed = Data?.OnPanelClosed;
        Data?.OnPanelClosed = null;
        closed?.Invoke();
        base.OnClosePanel(action);
    }
}
