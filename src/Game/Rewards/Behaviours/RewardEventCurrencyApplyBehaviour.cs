/*
 * Adds currency to the event whose name is the reward's id, then shows a result panel for each
 * event. Store refuses a reward whose event is not found, so nothing is saved or signalled for it.
 * Show groups the items by id and takes the groups one after another: a group's flight has to land
 * before its panel is hidden and its applied signal is fired.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Currency of the event that the reward's id names. It flies to the event's own counter.</summary>
public sealed class RewardEventCurrencyApplyBehaviour(EventsStorageModel eventsStorageModel, EventsModuleDataProvider events, UIManager uiManager, SignalBus signalBus)
    : BaseRewardApplyBehaviour
{
    public override bool IsAvailable(RewardData reward) => events.GetEventByName(reward.RewardId) is not null;

    protected override bool Store(RewardData reward)
    {
        if (!IsAvailable(reward)) return false;
        // A run that is over may still be there beside the next one.
        eventsStorageModel.Data.AddCounterCurrency(reward.RewardId, reward.Value);
        eventsStorageModel.Save();
        signalBus.TryFire(new EventCurrencyCollectedSignal(reward.Value));
        return true;
    }

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        foreach (var tokens in items.GroupBy(item => item.RewardData.RewardId))
        {
            var landed = new TaskCompletionSource();
            var flight = new EventCurrencyResultAwaiter(tokens.First().Node, Sum(tokens), Sum(tokens), () => landed.TrySetResult(), () => CollectItems(tokens));
            var data = new EventCurrencyResultPanelData(tokens.Key, () => signalBus.TryFire(flight));
            // The landing callback completes the task. The panel's token ends the wait if the
            // panel is destroyed first, and without a panel there is no flight to wait for.
            if (await uiManager.ShowPanelType<EventCurrencyResultPanel>(data, showInstant: true) is { } panel) await landed.Task.WaitAsync(panel.DestroyToken);
            uiManager.HidePanel<EventCurrencyResultPanel>(hideInstant: true);
            signalBus.TryFire(new CurrencyRewardHasBeenAppliedSignal(tokens.Key));
        }
    }
}
