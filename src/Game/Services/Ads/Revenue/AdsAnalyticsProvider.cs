/*
 * Listens to the mediation SDK from Initialize to LateDispose and sends one event for each paid
 * rewarded video or interstitial, dropping every other format.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Services;

/// <summary>Reports what videos and interstitials earn, apart from banners.</summary>
sealed class AdsAnalyticsProvider(IMediationSdk sdk, IAnalytics analytics) : IInitializable, ILateDisposable
{
    public void Initialize() => sdk.RevenuePaid += OnRevenuePaid;
    /// <summary>
    /// Removing the handler ends the SDK's reference to this object.
    /// </summary>
    public void LateDispose() => sdk.RevenuePaid -= OnRevenuePaid;

    void OnRevenuePaid(AdInfo ad)
    {
        if (ad.Format is AdFormat.Rewarded or AdFormat.Interstitial)
            analytics.CustomEvent("max_ad_impression_without_banner", new() { ["value"] = ad.RoundRevenue(8), ["currency"] = "USD" }, trackDefaultParams: false);
    }
}
