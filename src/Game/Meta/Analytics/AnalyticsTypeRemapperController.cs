/*
 * Sets which analytics services four events are routed to when PostLoadInit runs; the injected
 * remapper holds the routes, and only the purchase event's route depends on a setting.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

/// <summary>Events that go to other services than their features say.</summary>
public sealed class AnalyticsTypeRemapperController(AnalyticsTypeRemapper analyticsTypeRemapper, InAppShopConfig inAppShopConfig) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        // Read only here, so a later change of the setting leaves the route alone.
        analyticsTypeRemapper.RemapEvent("inapp_purchase", inAppShopConfig.EnableSendInAppPurchaseInAf ? AnalyticsType.All : AnalyticsType.Default);
        analyticsTypeRemapper.RemapEvent("max_ad_impression", AnalyticsType.Default);
        analyticsTypeRemapper.RemapEvent("ad_impression_roas_value", AnalyticsType.UA);
        analyticsTypeRemapper.RemapEvent("ad_impression_click_max", AnalyticsType.Firebase);
    }
}
