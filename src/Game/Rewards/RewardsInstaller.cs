/*
 * Registers the shared reward services, pairs six reward kinds with the behaviours that apply
 * them, and declares two reward signals.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Rewards;

public sealed class RewardsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<RewardModuleConfig>();
        Container.Bind<RewardModuleController>();
        Container.Bind<RewardApplyBehaviourFactory>();
        Container.Bind<RewardGiver>();
        Container.Bind<RewardsProvider>();
        // RewardsProvider asks the behaviour found for a kind whether the reward is available. For
        // a kind without one it falls back on its own fixed list, so a binding added here also
        // changes that answer.
        Container.BindReward<RewardEnergyApplyBehaviour>(RewardType.Life);
        Container.BindReward<RewardHintApplyBehaviour>(RewardType.Hint);
        Container.BindReward<RewardNoAdsApplyBehaviour>(RewardType.NoAds);
        Container.BindReward<RewardPictureApplyBehaviour>(RewardType.Picture);
        Container.BindReward<RewardEventCurrencyApplyBehaviour>(RewardType.EventCurrency);
        Container.BindReward<RewardLevelProgressApplyBehaviour>(RewardType.LevelProgress);
        Container.Signals.Declare<RewardLevelProgressUpdatedSignal>(SignalRule.Optional);
        Container.Signals.Declare<CurrencyRewardHasBeenAppliedSignal>(SignalRule.Optional);
    }
}
