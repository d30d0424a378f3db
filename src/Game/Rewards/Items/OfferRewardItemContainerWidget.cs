/*
 * Finds the template of each small item by the reward's type alone; its id plays no part. A type
 * without one is reported, and the null returned makes the base container skip that reward.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Rewards;

/// <summary>Small, and side by side on the card of an offer.</summary>
public sealed class OfferRewardItemContainerWidget : BaseRewardItemContainerWidget
{
    [Inject] RewardModuleConfig RewardModuleConfig { get; set; } = null!;

    protected override ITemplate<BaseRewardItemWidget>? GetRewardItemTemplate(RewardData reward)
    {
        var template = RewardModuleConfig.GetRewardItemWidgetForOffer(reward.RewardType);
        if (template is null) ProjectDebug.SendCrashlytics($"Can't find ui widget for reward type {reward.RewardType}");
        return template;
    }
}
