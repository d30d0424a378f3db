using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The running race in the menu, with the player's place on it.</summary>
public sealed class OpenRegattaWidget : BaseEventEnterButtonWidget
{
    [Wired] internal RegattaMedalWidget m_medal = null!;

    [Inject] RegattaDataModel Model { get; set; } = null!;
    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] RegattaController Controller { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);

        // A race is set up only after its button, and the others sail on while the menu is looked at.
        LifeTimeDisposables.Add(Controller.IsEventActiveReactiveProperty.Subscribe(_ => Refresh()));
        LifeTimeDisposables.Add(Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => Refresh()));
    }

    protected override void SetEventStartedView(EventStorageData data)
    {
        m_eventTimerWidget.Begin(Provider.GetEndDateTime());
        m_notifyRoot.ActiveSelf = data.IsFirstStart || Provider.IsRegattaCompleted();
        m_medal.Node.ActiveSelf = Model.User is not null;
        m_medal.SetPlace(Model.User?.Position ?? 0);
        m_progressWidget?.ShowWidget(data);
    }

    protected override void OnOpenEventPanel()
    {
        if (GetEventData() is null) return;

        Panels.RemoveFromStack(EventName, EEventResourcesType.EventPanel, EEventResourcesType.EventFinishPanel);
        if (Provider.GetDurationToEnd() > TimeSpan.Zero || Provider.IsPlayerWinning()) Panels.ForceShow(Provider.GetRegattaPopupStackData());
        else Panels.ShowEventFinishPanelForStack(EventName, EventId);
    }

    void Refresh()
    {
        if (GetEventData() is { } data) SetEventStartedView(data);
    }
}

sealed class OpenRegattaTemplate : Template<OpenRegattaWidget>
{
    protected override Node Build(OpenRegattaWidget widget)
    {
        var (sign, medal) = (EventEnterButtonTemplates.Sign("sailboat"), RegattaKit.Medal(UiRect.Box(52, 52, -58, 14), out widget.m_medal));
        medal.ActiveSelf = false;
        sign.Add(medal);
        return EventEnterButtonTemplates.Tile(widget, new RegattaEnterProgressWidget(), sign);
    }
}
