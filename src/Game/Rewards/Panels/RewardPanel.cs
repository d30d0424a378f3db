/*
 * Gives the player the rewards that wait in the storage and plays their show on top. The template
 * builds the panel and wires the gift widget; a request to open the gift starts Open, which
 * grants, saves, animates and then hides the panel. Granting comes before the animations, so a
 * game that ends during them costs the player nothing.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>The gift that is due to the player.</summary>
public sealed class RewardPanel : UIPanelAnimated
{
    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;

    [Inject] RewardModuleStorageModel RewardModuleStorageModel { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(m_rewardGiftWidget.EventOpenRequested, _ => Open().Forget());
    }

    async Task Open()
    {
        var (rewards, pending) = (m_rewardGiftWidget.RewardWidget, RewardModuleStorageModel.Data.RewardDataList);
        try
        {
            rewards.SpawnRewards(pending);
            // Runs after the spawn because it takes no list of its own. No await parts it from the
            // save, and if it throws, the pending rewards are neither cleared nor saved as given.
            rewards.GrantRewards();
            // Forgotten in the frame in which all of it has become the player's.
            pending.Clear();
            RewardModuleStorageModel.Save();

            await m_rewardGiftWidget.PlayOpenAnimation();
            await rewards.PlayRewardAnimation();
        }
        finally
        {
            // Whatever went wrong: the menu is behind it.
            InvokeHidePanel();
        }
    }
}

sealed class RewardPanelTemplate : Template<RewardPanel>
{
    protected override Node Build(RewardPanel panel)
    {
        var gift = RewardTemplates.Gift("reward.gift", out panel.m_rewardGiftWidget);
        (panel.m_layerOrder, panel.m_defaultButton) = (RewardLayers.Rewards, panel.m_rewardGiftWidget.m_openButton);
        return new Node("RewardPanel", rect: UiRect.Fill()) { panel, new CanvasGroup(), Kit.Dim(out _, Kit.DimWithoutCard), gift }
            .Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }
}
