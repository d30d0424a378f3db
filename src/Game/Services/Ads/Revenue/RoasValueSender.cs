/*
 * Gathers ad revenue in a saved model and sends it to the attribution as one event when the
 * configured number of impressions is reached. AddEvent either saves the unfinished batch or hands
 * over to Send, which reports and clears it.
 */
using System.Globalization;
using Zarnock.Engine.Platform;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Tells the attribution what advertisements earn, many impressions at a time.</summary>
sealed class RoasValueSender(AbstractAdConfig config, IAnalytics analytics, RoasCacheModel model, IGaidProvider gaidProvider)
{
    public void AddEvent(decimal revenue)
    {
        model.Data.RevenueValue += revenue;
        model.Data.EventsCount++;
        MetaLogger.Get(LogCategories.Analytics).Log(string.Create(CultureInfo.InvariantCulture,
            $"Roas events cache, events count: {model.Data.EventsCount}, revenue value: {model.Data.RevenueValue}"));
        if (model.Data.EventsCount < config.AdImpressionRoasValueCacheCount) model.Save();
        else Send();
    }

    public void Send()
    {
        // This lets Send be called at any time to flush a partial batch without reporting an empty
        // one.
        if (model.Data.EventsCount == 0) return;
        var parameters = new Dictionary<string, object?>
        {
            ["af_revenue"] = model.Data.RevenueValue, ["ads_bucket_count"] = model.Data.EventsCount, ["bundle_id"] = Device.Current.AppId, ["eventCurrency"] = "USD",
        };
        // Added only if already known; sending does not wait for it.
        if (gaidProvider.TryGetGaidIfResolved(out var gaid)) parameters["gaid"] = gaid;
        analytics.CustomEvent("ad_impression_roas_value", parameters, AnalyticsType.Appsflyer, trackDefaultParams: false);
        model.Clear();
    }
}
