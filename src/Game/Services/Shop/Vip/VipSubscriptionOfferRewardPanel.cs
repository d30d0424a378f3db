/*
 * Shows the day's hints and lets the player take them with the claim button. A press stores the
 * time of the gift and then starts the animation, which is given the hiding of the panel as its
 * callback. The provider compares that stored time with the present day, so it is this write that
 * closes the gift until the next one.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>Hands a pass holder the day's hints.</summary>
public sealed class VipSubscriptionOfferRewardPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_claimButton = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    [Inject] VipSubscriptionOfferProvider Provider { get; set; } = null!;
    [Inject] VipSubscriptionOfferStorageModel StorageModel { get; set; } = null!;
    [Inject] TimeController TimeController { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_rewardWidget.SpawnRewards([new() { RewardType = RewardType.Hint, Value = Provider.Settings.RewardHintCount }]);
        m_rewardWidget.ShowAllRewards();
        base.ShowPanel(showInstant);
        Subscribe(m_claimButton.EventButtonClick, _ => OnClaimButtonClick());
        // It was queued twice, and the first has given it.
        if (!Provider.IsRewardAvailableForReceive) InvokeHidePanel(hideInstant: true);
    }

    void OnClaimButtonClick()
    {
        // Off before anything else, so that a second press cannot play the reward again while the
        // animation runs.
        m_claimButton.Interactable = false;
        // Saved ahead of the animation: if the game is closed in the middle of it, the day still
        // counts as received.
        StorageModel.Data.LastReceiveRewardTimestamp = TimeController.GetCurrentTimestamp();
        StorageModel.Save();
        m_rewardWidget.PlayRewardAnimation(() => InvokeHidePanel());
    }
}
