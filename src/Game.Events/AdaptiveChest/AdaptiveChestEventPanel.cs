/*
 * Shows the chest of a run and gives one reward of hints, whose number comes from the reward
 * controller: a fixed set if the run has one, else the help counted so far. Finishing here notes
 * the run as won.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>A chest with nothing but hints in it, which are counted when it is opened.</summary>
public sealed class AdaptiveChestEventPanel : BaseChestEventPanel
{
    [Inject] AdaptiveChestEventController Controller { get; set; } = null!;
    [Inject] AdaptiveChestRewardController RewardController { get; set; } = null!;

    protected override List<RewardData> GetRewards() =>
        [new() { RewardType = RewardType.Hint, Value = RewardController.CalculateFinalRewardCount(Record.RewardConfigId) }];

    protected override void FinishEvent(bool sendCompletedEvent)
    {
        // This must come before the base call. EndRun keeps the first result it is given, and the
        // finished signal reports a loss.
        Controller.EndRun(isPlayerWin: true);
        base.FinishEvent(sendCompletedEvent);
    }
}

sealed class AdaptiveChestEventPanelTemplate : CurrencyEventPanelTemplate<AdaptiveChestEventPanel>
{
    protected override Node Prize(AdaptiveChestEventPanel panel) => panel.BuildChest();
}
