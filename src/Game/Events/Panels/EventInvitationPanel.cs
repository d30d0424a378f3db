using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Announces a run, and so starts it. The cross and Escape lead back to the menu.</summary>
public abstract class EventInvitationPanel : EventStartNotificationPanel
{
    [Wired] internal EventTimerWidget m_timerWidget = null!;

    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;

    /// <summary>The place of the event's own panel among the menu's popups.</summary>
    protected abstract int EventPanelPriority { get; }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        var isNew = !Events.IsEventStartedById(Data!.EventId);
        if (Announce() is not { } data)
        {
            OnCloseClick();
            return;
        }

        ShowEvent(data, isNew);
    }

    /// <param name="isNew">It has been started just now.</param>
    protected abstract void ShowEvent(EventStorageData data, bool isNew);

    protected override void OnGoClick()
    {
        Panels.ForceShow(Panels.GetStackData(EEventResourcesType.EventPanel, new BaseEventPanelData(Data!.EventName, Data.EventId), EventPanelPriority));
        base.OnGoClick();
    }

    internal Node Build(string title, Node picture) => Build(Kit.Title(title), picture);

    internal Node Build(Node title, Node picture) => Kit.Popup(this,
        EventKit.News(out m_newsText), title, picture,
        EventKit.Timer(UiRect.Box(100, 50), out m_timerWidget),
        Kit.Message(out m_noteText, size: 40),
        Kit.MainButton("event.have_a_look", out _).With(out m_goButton),
        EventKit.CloseCross(out m_closeButton)).AboveEventPanels(this);
}
