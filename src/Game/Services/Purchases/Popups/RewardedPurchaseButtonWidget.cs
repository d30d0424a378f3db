/*
 * Takes a watched video as payment. A tap locks the button and starts the video, and only a true
 * result from Watch raises the paid event that makes the popup give the reward.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>One video pays, whatever the price says.</summary>
public sealed class RewardedPurchaseButtonWidget : BasePurchaseButtonWidget
{
    public override bool IsActive => true;

    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public override void Initialize(BasePurchaseButtonData data)
    {
        base.Initialize(data);
        // Sent when the button is set up, not when it is tapped, so it counts offers made and not
        // videos watched.
        Analytics.SendRewardedRequestEvent(data.AnalyticsPlacement);
    }

    protected override void ProcessPurchase()
    {
        // Keeps a second tap from starting another video while one is running.
        Interactable = false;
        // Skipped while the energy panel is open and for the win screen placement.
        if (!UIManager.IsShow<EnergyBuyPanel>() && CurrentData!.ShowPlacement != ERewardedShowPlacement.WinScreen) Analytics.SendFailScreenUiEvent("revive_rv");
        PayWithVideo(CurrentData!).Forget();
    }

    async Task PayWithVideo(BasePurchaseButtonData data)
    {
        // After payment the button stays locked, since the popup takes over. Without it, the
        // player may try again.
        if (await AdsModule.RewardedAdsModule.Watch(data.AnalyticsPlacement, data.ShowPlacement)) FirePricePaidEvent();
        else Interactable = true;
    }
}

sealed class RewardedPurchaseButtonTemplate(bool isGlaring = false) : Template<RewardedPurchaseButtonWidget>
{
    protected override Node Build(RewardedPurchaseButtonWidget widget)
    {
        var root = Kit.SecondButton(UiRect.Fill(), out widget.m_targetButton, NoticeLabel.Create("shop.watch", "shop.take", size: 48));
        root.Add(widget);
        return isGlaring ? root.Glaring() : root;
    }
}
