/*
 * Runs the event's button in the menu, with its colour, its timer and its small progress display.
 * Changes of the booster and the end of the timer both lead back to drawing the view, which looks
 * at expiry first and at the booster second. A tap opens either the event panel or the final one
 * by that same expiry.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>The event's button in the menu. It is gold while the booster is lit.</summary>
public sealed class OpenFireworksWidget : BaseEventEnterButtonWidget
{
    [Wired] internal Shape m_ground = null!;

    [Inject] IFireworksModule Module { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        m_eventTimerWidget.OnTimerExpired += UpdateView;
        // Subscribing delivers the present value at once, so the base class must have been
        // initialized by now.
        LifeTimeDisposables.Add(Module.IsBoosterActive.Subscribe(_ =>
        {
            if (GetEventData() is { } data) SetEventStartedView(data);
        }));
    }

    /// <summary>Its time is that of the booster, while that is the sooner over.</summary>
    protected override void SetEventStartedView(EventStorageData data)
    {
        base.SetEventStartedView(data);
        if (Provider.IsExpired)
        {
            m_eventTimerWidget.Stop(Terms.Translate("Finished"));
            m_ground.Color = Kit.SoftInk;
            // Leaving here keeps the grey ground and the stopped timer from being overwritten by
            // the booster's state.
            return;
        }
        var isLit = Module.IsBoosterActive.CurrentValue;
        m_ground.Color = isLit ? Kit.GoldInk : Kit.Plum;
        // Only an earlier end replaces the timer of the base class. A null end or one past the
        // event's own changes nothing.
        if (isLit && Provider.GetBoosterEnd() is { } end && end < data.EndDateTime) m_eventTimerWidget.Begin(end);
    }

    protected override void OnOpenEventPanel()
    {
        if (GetEventData() is null) return;

        Panels.RemoveFromStack(EventName, EEventResourcesType.EventPanel);
        if (Provider.IsExpired) Panels.ShowEventFinishPanel(EventName, EventId);
        else Panels.ShowEventPanel(EventName, EventId);
    }
}

public sealed class FireworksEnterProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    /// <summary>
    /// The goal is looked up by the id that is passed in, while the count is that of the stored
    /// event.
    /// </summary>
    public override void ShowWidget(EventStorageData data) => UpdateProgressView(Model.Data.CurrentProgress, Provider.GetRemoteData(data.EventId).LevelsToActivateBooster);
    public override void PreInitialize(EventScheduleData entry) => UpdateProgressView(0, Provider.GetRemoteData(entry.EventId).LevelsToActivateBooster);
}

sealed class OpenFireworksTemplate : Template<OpenFireworksWidget>
{
    protected override Node Build(OpenFireworksWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new FireworksEnterProgressWidget(), EventEnterButtonTemplates.Sign("rocket"));
        // Keeps the shape of the tile itself, whose colour SetEventStartedView changes.
        widget.m_ground = tile.GetComponent<Shape>()!;
        return tile;
    }
}
