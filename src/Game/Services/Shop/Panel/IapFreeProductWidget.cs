/*
 * Switches a card between its buy button and a countdown, according to whether the free product is
 * due. The end of the countdown calls UpdateView again, which asks the controller anew. After a
 * successful purchase, Give chooses where the rewards are shown.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>Can be taken once in a while, and counts down to the next time.</summary>
public sealed class IapFreeProductWidget : IapProductWidgetWithAlbumPack
{
    [Wired] internal IapCooldownWidget m_cooldownWidget = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    bool m_isAutoCloseAutoCollect;

    protected override Sprite? Icon => ShopController.HasAdProductAvailableNotify() ? base.Icon : VisualInfo.IconData.InActiveIcon;

    public void SetAutoCloseAfterFreeCollect(bool closes) => m_isAutoCloseAutoCollect = closes;

    protected override void UpdateView()
    {
        base.UpdateView();
        var isDue = ShopController.HasAdProductAvailableNotify();
        (m_buyButton.Node.ActiveSelf, m_cooldownWidget.Node.ActiveSelf) = (isDue, !isDue);
        if (!isDue) m_cooldownWidget.Init(ShopController.CreateFreeProductTimer(), UpdateView);
    }

    protected override void Give(List<RewardData> rewards)
    {
        // The base hides the shop before it gives. Otherwise the shop stays and the rewards play
        // on the card's own widget.
        if (m_isAutoCloseAutoCollect)
        {
            base.Give(rewards);
            return;
        }
        m_rewardWidget.SpawnRewards(rewards);
        m_rewardWidget.PlayRewardAnimation(endCallback: null);
    }
}
