/*
 * Builds the popup of the day's gift and fills the panel's reward row and claim button through out
 * parameters; ShowPanel uses both, so neither may be left out here. The back key presses the claim
 * button, so whoever leaves by it takes the gift as well.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

sealed class VipSubscriptionOfferRewardPanelTemplate : Template<VipSubscriptionOfferRewardPanel>
{
    protected override Node Build(VipSubscriptionOfferRewardPanel panel)
    {
        var root = Kit.BadgePopup(panel, ShopKit.Badge("pass"),
            Kit.Title("vip.gift"),
            RewardTemplates.Row(UiRect.Box(100, 220), out panel.m_rewardWidget),
            Kit.MainButton("shop.take", out _).With(out panel.m_claimButton).PressedByBackKey());
        // Over the shop, in which the pass may just have been bought.
        panel.m_layerOrder = Kit.PopupOrder + 3;
        return root;
    }
}
