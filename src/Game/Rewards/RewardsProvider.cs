using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Rewards;

/// <summary>Tells how a reward looks, and whether it is of any use now.</summary>
public sealed class RewardsProvider(RewardModuleConfig rewardModuleConfig, RewardApplyBehaviourFactory behaviours)
{
    public bool TryGetRewardView(RewardData reward, [NotNullWhen(true)] out ITemplate<BaseRewardItemWidget>? view) =>
        (view = rewardModuleConfig.RewardItemWidgetTemplate(reward.RewardType)) is not null;

    /// <summary>False for what belongs to an event that is over, or to a feature that is off.</summary>
    public bool IsRewardAvailable(RewardData reward) => behaviours.GetBehaviour(reward.RewardType)?.IsAvailable(reward)
        ?? reward.RewardType is not (RewardType.TournamentCurrency or RewardType.AlbumPack or RewardType.ThematicCurrency or RewardType.WordsExcavationCurrency);

    public RewardData? GetFirstAvailableReward(IEnumerable<RewardData> rewards) => rewards.FirstOrDefault(IsRewardAvailable);
}
