using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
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
    bool m_isFirstOfItsName;

    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] protected EventsStorageModel Storage { get; private set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_isFirstOfItsName = !Storage.Data.StartedEventNamesList.Contains(Data!.EventName);
        GameHost.Current.Quitting.Add(TellAgain);
        m_newsText.TellNews(Data!.EventName, Storage);
        m_messageText?.SetText(GetLocalizedMessageText());
        m_noteText?.SetText(Terms.Translate(Events.GetLocalizationKey(Data!.EventName, "description_key")));
        Subscribe(m_closeButton.EventButtonClick, _ => OnCloseClick());
        Subscribe(m_goButton.EventButtonClick, _ => OnGoClick());
    }

    public override void HidePanel(bool hideInstant)
    {
        GameHost.Current.Quitting.Remove(TellAgain);
        base.HidePanel(hideInstant);
    }

    protected virtual string GetLocalizedMessageText() => Terms.Translate(Events.GetTitleKey(Data!.EventName));

    protected void MarkAsExplained()
    {
        if (Storage.Data.StartedEventNamesList.Contains(Data!.EventName)) return;
        Storage.Data.StartedEventNamesList.Add(Data.EventName);
        Storage.Save();
    }

    protected virtual void OnCloseClick()
    {
        if (Data is { OnDeclined: { } declined } data) data.OnPanelClosed = declined;
        OnClosePanel(EStackablePanelCloseAction.Close);
    }

    protected virtual void OnGoClick() => OnClosePanel(EStackablePanelCloseAction.Close);

    protected override void OnClosePanel(EStackablePanelCloseAction action)
    {
        var closed = Data?.OnPanelClosed;
        Data?.OnPanelClosed = null;
        closed?.Invoke();
        base.OnClosePanel(action);
    }

    /// <summary>At the next start, for who closes the game without an answer: it may have come up just then.</summary>
    void TellAgain()
    {
        if (Events.GetEventById(Data!.EventId) is not { } run) return;
        run.IsFirstStart = true;
        if (m_isFirstOfItsName) Storage.Data.StartedEventNamesList.Remove(run.EventName);
        Storage.Save();
    }
}
