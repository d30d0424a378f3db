/*
 * Gathers ad revenue in saved models and reports it when a limit is reached: an amount of money, a
 * number of impressions, a listed impression count of the installation, or a full batch for the
 * attribution. Each call that adds revenue also saves, so unfinished sums outlast a restart. A
 * reported sum goes back to zero, so the same event does not carry the same revenue twice.
 */
using System.Globalization;
using Zarnock.Engine.Platform;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Services;

/// <summary>Reports each time that certain amounts have come together.</summary>
sealed class MaxAdRevenueEventsSender(AbstractAdConfig adConfig, IAnalytics analytics, MaxAdImpressionsModel model) : AbstractAdAnalyticsEventSender(analytics)
{
    public void AddMaxAdRevenueEvent(decimal revenue)
    {
        model.Data.MaxAdEventsCountAllAdTypes++;
        model.Data.MaxAdRevenueAllAdTypes += revenue;
        foreach (decimal threshold in adConfig.MaxAdRevenueNAllAdTypes)
        {
            // A threshold of 0.5 gives "ad_revenue_0_5_all_ad_types". The invariant culture
            // guarantees the point that Replace looks for, and the name is also the key of the
            // stored entry.
            var name = string.Create(CultureInfo.InvariantCulture, $"ad_revenue_{threshold}_all_ad_types").Replace('.', '_');
            var entry = MaxAdRevenueEventData.Of(model.Data.MaxAdRevenueData, name);
            entry.Revenue += revenue;
            if (entry.Revenue < threshold) continue;
            SendEvent(name, entry.Revenue);
            // The excess is not carried over: with threshold 0.5, revenues of 0.4 and 0.3 send 0.7
            // and start again from 0.
            entry.Revenue = 0;
        }
        model.Save();
    }
}

/// <summary>Reports what every so many impressions have earned.</summary>
sealed class MaxAdImpressionEventsSender(AbstractAdConfig adConfig, IAnalytics analytics, MaxAdImpressionsModel model) : AbstractAdAnalyticsEventSender(analytics)
{
    public void AddMaxAdImpressionWithBannerEvent(decimal revenue)
    {
        model.Data.MaxAdNImpressionsWithBannerEventsCount++;
        model.Data.MaxAdNImpressionsWithBannerRevenue += revenue;
        foreach (var count in adConfig.MaxAdNImpressionsWithBannerValues)
        {
            var entry = MaxAdRevenueEventData.Of(model.Data.MaxAdNImpressionsWithBannerData, $"max_ad_{count}_impressions_with_banner");
            entry.Revenue += revenue;
            // With a count of 3, the third impression sends the sum of all three. The count is
            // part of the event name, so a newly configured count starts its own entry.
            if (++entry.EventsCount != count) continue;
            SendEvent(entry.EventName, entry.Revenue);
            (entry.EventsCount, entry.Revenue) = (0, 0);
        }
        model.Save();
    }
}

/// <summary>Reports once at certain impressions of an installation what was earned since the one before.</summary>
sealed class MaxAdFirstImpressionsEventSender(AbstractAdConfig adConfig, IAnalytics analytics, MaxAdImpressionsModel model) : AbstractAdAnalyticsEventSender(analytics)
{
    /// <summary>
    /// The count is raised before the call, so the first impression is number 1. The sum is passed
    /// by reference, which needs it to be a field, not a property.
    /// </summary>
    public void AddEventFirstImpressions(decimal revenue) =>
        Add(revenue, ++model.Data.FirstImpressionsEventsCount, ref model.Data.FirstImpressionsRevenue, adConfig.MaxAdNFirstImpressions, "");

    public void AddEventFirstImpressionsWithBanner(decimal revenue) => Add(revenue, ++model.Data.FirstImpressionsWithBannerEventsCount,
        ref model.Data.FirstImpressionsWithBannerRevenue, adConfig.MaxAdNFirstImpressionsWithBanner, "_with_banner");

    /// <summary>
    /// Only the sum is reset, never the count. With 5 and 10 listed, impression 5 reports what 1 to
    /// 5 earned and impression 10 what 6 to 10 earned.
    /// </summary>
    void Add(decimal revenue, int count, ref decimal sum, List<int> reportedCounts, string suffix)
    {
        sum += revenue;
        if (reportedCounts.Contains(count))
        {
            SendEvent($"max_ad_{count}_first_impressions{suffix}", sum);
            sum = 0;
        }
        model.Save();
    }
}

/// <summary>Tells the attribution what advertisements earn, many impressions at a time.</summary>
sealed class RoasValueSender(AbstractAdConfig config, IAnalytics analytics, RoasCacheModel model, IGaidProvider gaidProvider)
{
    public void AddEvent(decimal revenue)
    {
        model.Data.RevenueValue += revenue;
        // A limit of 1 or less sends on every call. The sending branch needs no save of its own,
        // since Clear saves.
        if (++model.Data.EventsCount < config.AdImpressionRoasValueCacheCount) model.Save();
        else Send();
    }

    public void Send()
    {
        // Send may be called before a batch is full; with nothing waiting it sends no event.
        if (model.Data.EventsCount == 0) return;
        var parameters = new Dictionary<string, object?>
        {
            ["af_revenue"] = model.Data.RevenueValue, ["ads_bucket_count"] = model.Data.EventsCount, ["bundle_id"] = Device.Current.AppId, ["eventCurrency"] = "USD",
        };
        // An identifier not yet resolved is left out; the event does not wait for it.
        if (gaidProvider.TryGetGaidIfResolved(out var gaid)) parameters["gaid"] = gaid;
        analytics.CustomEvent("ad_impression_roas_value", parameters, AnalyticsType.Appsflyer, trackDefaultParams: false);
        model.Clear();
    }
}
