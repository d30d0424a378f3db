/*
 * Shows how long the product lasts, and on a click starts the purchase with the offer's analytics,
 * sending the offer event as soon as Buy returns rather than from BuyResult.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Services;

public sealed class IapNoAdsProductWidget : IapLastingProductWidget
{
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;
    [Inject] NoAdsAnalyticsProvider Analytics { get; set; } = null!;

    protected override void UpdateView()
    {
        base.UpdateView();
        m_daysCountText.SetText(NoAdsProvider.GetDurationText());
    }

    protected override void OnBuyClicked()
    {
        Buy(applyRewardImmediate: true, Analytics.GetInAppPurchaseParameters());
        Analytics.SendOfferPushEvent(Shop);
    }
}
