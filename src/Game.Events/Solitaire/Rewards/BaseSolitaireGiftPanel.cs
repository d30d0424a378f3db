using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Solitaire;

/// <param name="rewardApplied">Called as soon as the rewards are the player's, before they are seen to arrive.</param>
public sealed class SolitaireGiftPanelData(List<RewardData> rewards, Action rewardApplied) : UIPanelData
{
    public List<RewardData> Rewards => rewards;
    public Action RewardApplied => rewardApplied;
}

/// <summary>A gift of the event, in its box. It comes unasked.</summary>
public abstract class BaseSolitaireGiftPanel : UiPanelAnimated<SolitaireGiftPanelData>
{
    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;

    /// <summary>The darkness, which lifts so that the player sees where the rewards go.</summary>
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    public override void ShowPanel(bool showInstant)
    {
        ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
        Subscribe(m_rewardGiftWidget.EventOpenRequested, _ => Open(Data!).Forget());
    }

    async Task Open(SolitaireGiftPanelData gift)
    {
        var rewards = m_rewardGiftWidget.RewardWidget;
        rewards.SpawnRewards(gift.Rewards);
        rewards.GrantRewards();
        gift.RewardApplied();
        await m_rewardGiftWidget.PlayOpenAnimation();
        _ = m_canvasGroup.FadeTo(0.37f, Kit.ArriveTime);
        await rewards.PlayRewardAnimation();
        InvokeHidePanel();
    }
}
