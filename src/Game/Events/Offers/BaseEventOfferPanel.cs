using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>What an event's offer holds, what it costs, and how long it lasts.</summary>
public abstract class BaseEventOfferPanel : UIPanelAnimated
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_purchaseButton = null!;
    [Wired] internal Glyphora m_timerText = null!, m_saleText = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    public UIButtonWidget CloseButton => m_closeButton;
    public UIButtonWidget PurchaseButton => m_purchaseButton;

    public void UpdateTimer(TimeSpan timeLeft) => m_timerText.SetTimerText(timeLeft);

    public void SetInteractable(bool isInteractable) => m_closeButton.Interactable = m_purchaseButton.Interactable = isInteractable;

    public void ShowRewards(IEnumerable<RewardData> rewards)
    {
        m_rewardWidget.SpawnRewards(rewards);
        m_rewardWidget.ShowAllRewards();
    }

    public void SetPrice(string price, string? priceBeforeSale, float salePercent)
    {
        m_purchaseButton.SetText(price);
        m_saleText.Node.ActiveSelf = !string.IsNullOrWhiteSpace(priceBeforeSale);
        m_saleText.SetText(Terms.Translate("event_offer.sale", Terms.WithUnit(salePercent, "percent"), priceBeforeSale ?? ""));
    }

    /// <summary>Gives the rewards at once, and makes way so that they are seen to land.</summary>
    public Task PlayApplyRewardAnimation()
    {
        _ = m_canvasGroup.FadeTo(0, Kit.ArriveTime).SetId(this);
        return m_rewardWidget.PlayRewardAnimation();
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        Tweens.Kill(this);
    }
}
