using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>A panel of one run of an event.</summary>
public abstract class AbstractEventPanel : StackablePanelWithData<AbstractEventPanelData>
{
    [Inject] protected IEventModule EventModule { get; private set; } = null!;
    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] protected RewardEventController Rewards { get; private set; } = null!;

    public string EventName => Data?.EventName ?? "";
    public string EventId => Data?.EventId ?? "";

    /// <summary>Null once the event is finished.</summary>
    protected EventStorageData? GetEventData() => EventModule.GetEventById(EventId);

    protected virtual RewardEventItemConfig? GetRewardConfig() => GetEventData() is { } data ? Rewards.GetReward(EventName, data.RewardConfigId) : null;
    protected virtual void FinishEvent(bool sendCompletedEvent) => EventModule.FinishEvent(EventId, sendCompletedEvent);

    protected virtual void ApplyReward()
    {
        if (GetEventData() is { } data) Rewards.ApplyReward(EventName, data.RewardConfigId);
    }

    /// <summary>For as long as the panel is shown.</summary>
    protected void OnClick(UIButtonWidget button, Action action) => Subscribe(button.EventButtonClick, _ => action(), SubscriptionStage.Show);
}
