/*
 * Shows the subscription's length in days and sells it from a card. A click starts the purchase
 * and then sends the offer event, while the store's answer comes separately through BuyResult.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class IapVipSubscriptionProductWidget : IapLastingProductWidget
{
    [Inject] VipSubscriptionOfferProvider Provider { get; set; } = null!;
    [Inject] VipSubscriptionOfferAnalytics Analytics { get; set; } = null!;
    [Inject] VipSubscriptionOffer Offer { get; set; } = null!;

    protected override void UpdateView()
    {
        base.UpdateView();
        m_daysCountText.SetText(Terms.Translate("N days", Provider.DaysDuration));
    }

    protected override void OnBuyClicked()
    {
        Buy(applyRewardImmediate: true, Analytics.GetInAppPurchaseParameters());
        Analytics.SendOfferPushEvent(Shop);
    }

    protected override void BuyResult(bool result)
    {
        base.BuyResult(result);
        // The offer learns of the purchase only on success, after the base has handled the result.
        if (result) Offer.OnPurchased();
    }
}
