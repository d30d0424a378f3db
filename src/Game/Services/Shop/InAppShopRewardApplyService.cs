/*
 * Books a single reward straight into the model or controller that keeps its kind, and saves here
 * where coins or hints change.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>Gives lives, coins, hints and skip-its without showing them.</summary>
public sealed class InAppShopRewardApplyService(User user, HintStorageModel hintStorageModel, EnergyController energyController, ISkipItsCounter skipIts, SignalBus signalBus)
{
    public void ApplyReward(RewardData reward)
    {
        // There is no default case: a type not named here, such as RewardType.NoAds, passes
        // through without effect.
        switch (reward.RewardType)
        {
            case RewardType.Life:
                energyController.AddLife(reward.Value);
                break;
            case RewardType.Money:
                user.CoinsCount += reward.Value;
                user.Save();
                break;
            case RewardType.Hint:
                // The count is raised and saved before the signal goes out, so a listener like
                // InAppGroupController already reads the new number.
                hintStorageModel.AddHintsCount(reward.Value);
                hintStorageModel.Save();
                signalBus.Fire(new HintClaimedSignal(reward.Value));
                break;
            case RewardType.SkipIt:
                skipIts.AddSkipItsCount(reward.Value);
                break;
        }
    }
}
