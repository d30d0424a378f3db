/*
 * Gives lives through the energy controller and shows hearts arriving at a counter. Store raises
 * the number with the view left alone, so that Show can first set the counter back by the sum of
 * the items and then let the hearts fill it. RefreshCounters announces the new number as a step of
 * its own. Show uses a counter that is already active, or opens EnergyPanel to get one and hides
 * that panel when it is done.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Lives: hearts fly to their counter, which comes for the purpose where there is none.</summary>
public sealed class RewardEnergyApplyBehaviour(UIManager uiManager, EnergyController energyController, EnergyCounterWidgetController counters)
    : BaseRewardApplyBehaviour
{
    const float StartDelay = 0.5f, RestTime = 0.4f;
    const int CounterLayer = 100;

    protected override bool Store(RewardData reward)
    {
        energyController.AddLife(reward.Value, updateView: false);
        return true;
    }

    protected override void RefreshCounters() => energyController.FireEnergyCountChanged();

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        var isOnScreen = counters.GetCounterWidget() is { IsActiveAndEnabled: true };
        if (!isOnScreen) await uiManager.ShowPanelType<EnergyPanel>(new EnergyPanelData { ShowTimer = GameStateProvider.CurrentState != EGameState.GamePanel });
        // Asked for again, since opening the panel may have brought a counter that was not there
        // before.
        if (counters.GetCounterWidget() is not { } counter) return;
        try
        {
            counter.ShowCountWithout(Sum(items));
            counter.SetLayoutState(isSelected: true, CounterLayer);
            await Wait.Seconds(StartDelay, counter.DestroyToken);
            CollectItems(items);
            await counter.ReceiveHearts(Sum(items), items[0].Tag);
            await Wait.Seconds(RestTime);
        }
        finally
        {
            // The counter can be destroyed while the hearts fly, so only one that still exists
            // gets its layout back.
            if (!counter.IsDestroyed) counter.SetLayoutState(isSelected: false, CounterLayer);
            if (!isOnScreen) uiManager.HidePanel<EnergyPanel>();
        }
    }
}
