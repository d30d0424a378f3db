/*
 * Keeps one saved entry per configured impression count, adds each revenue to all of them, and
 * reports and resets an entry when its count is full. The running totals beside them are only
 * logged here.
 */
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Services;

/// <summary>Reports what every so many impressions have earned.</summary>
sealed class MaxAdImpressionEventsSender(AbstractAdConfig adConfig, IAnalytics analytics, MaxAdImpressionsModel model) : AbstractAdAnalyticsEventSender(analytics)
{
    public void AddMaxAdImpressionWithBannerEvent(decimal revenue)
    {
        model.Data.MaxAdNImpressionsWithBannerEventsCount++;
        model.Data.MaxAdNImpressionsWithBannerRevenue += revenue;
        LogSum("'max_ad_N_impressions_with_banner' events cache, total events count", model.Data.MaxAdNImpressionsWithBannerEventsCount,
            "total value", model.Data.MaxAdNImpressionsWithBannerRevenue);
        foreach (var count in adConfig.MaxAdNImpressionsWithBannerValues)
        {
            var entry = MaxAdRevenueEventData.Of(model.Data.MaxAdNImpressionsWithBannerData, $"max_ad_{count}_impressions_with_banner");
            entry.Revenue += revenue;
            // Counts of 2 and 3 run independently: the second impression sends the first entry,
            // the third sends the other.
            if (++entry.EventsCount != count) continue;
            SendEvent(entry.EventName, entry.Revenue);
            (entry.EventsCount, entry.Revenue) = (0, 0);
        }
        model.Save();
    }
}
