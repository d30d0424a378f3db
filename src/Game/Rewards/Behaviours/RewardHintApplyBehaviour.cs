/*
 * Adds hints to the stored count, saves it and signals the claim; telling the counters is a
 * separate step in RefreshCounters. Show asks for RewardHintPanel inside a level too, but with its
 * visual turned off there. Once the panel is open the items are collected and the hints counted
 * up, and the finally block hides it even when a wait is cancelled.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Hints: in a level they fly to its hint button, elsewhere to a counter that comes for the purpose.</summary>
public sealed class RewardHintApplyBehaviour(UIManager uiManager, HintStorageModel hintStorageModel, SignalBus signalBus) : BaseRewardApplyBehaviour
{
    protected override bool Store(RewardData reward)
    {
        hintStorageModel.Data.HintCount += reward.Value;
        hintStorageModel.Save();
        signalBus.TryFire(new HintClaimedSignal(reward.Value));
        return true;
    }

    protected override void RefreshCounters() => hintStorageModel.FireHintCountChanged();

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        var data = new RewardHintPanel.RewardHintPanelData(Sum(items)) { ShowVisual = GameStateProvider.CurrentState != EGameState.GamePanel };
        if (await uiManager.ShowPanelType<RewardHintPanel>(data) is not { } panel) return;
        try
        {
            // The token ends this wait if the panel is destroyed while opening, as it would then
            // not reach the Show state.
            await Wait.Until(() => panel.State == PanelState.Show, panel.DestroyToken);
            CollectItems(items);
            await panel.AddHintsCount(Sum(items), items[0].Tag.Position);
        }
        finally
        {
            uiManager.HidePanel<RewardHintPanel>();
        }
    }
}
