/*
 * Finds the template of each card by asking RewardsProvider with the whole reward. A failed search
 * is reported, and where the view is null the base container leaves that reward out and arranges
 * the rest.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Rewards;

/// <summary>Each reward on a card of its own.</summary>
public sealed class GiftRewardItemContainerWidget : BaseRewardItemContainerWidget
{
    [Inject] RewardsProvider RewardsProvider { get; set; } = null!;

    protected override ITemplate<BaseRewardItemWidget>? GetRewardItemTemplate(RewardData reward)
    {
        if (!RewardsProvider.TryGetRewardView(reward, out var view))
            ProjectDebug.SendCrashlytics($"Can't find ui widget for reward type {reward.RewardType} with id {reward.RewardId}");
        return view;
    }
}
