/*
 * Counts impressions over the life of the installation, with and without banners, and sends the
 * revenue gathered since the last report when the count is one of those configured. Both public
 * methods raise their own saved counter and share Add.
 */
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Services;

/// <summary>Reports once at certain impressions of an installation what was earned since the one before.</summary>
sealed class MaxAdFirstImpressionsEventSender(AbstractAdConfig adConfig, IAnalytics analytics, MaxAdImpressionsModel model) : AbstractAdAnalyticsEventSender(analytics)
{
    public void AddEventFirstImpressions(decimal revenue) =>
        Add(revenue, ++model.Data.FirstImpressionsEventsCount, ref model.Data.FirstImpressionsRevenue, adConfig.MaxAdNFirstImpressions, "");

    public void AddEventFirstImpressionsWithBanner(decimal revenue) => Add(revenue, ++model.Data.FirstImpressionsWithBannerEventsCount,
        ref model.Data.FirstImpressionsWithBannerRevenue, adConfig.MaxAdNFirstImpressionsWithBanner, "_with_banner");

    void Add(decimal revenue, int count, ref decimal sum, List<int> reportedCounts, string suffix)
    {
        sum += revenue;
        LogSum($"'max_ad_N_first_impressions{suffix}' events cache, events count", count, "value", sum);
        if (reportedCounts.Contains(count))
        {
            SendEvent($"max_ad_{count}_first_impressions{suffix}", sum);
            // Only the sum starts again; the count runs on, so each listed number is reached once.
            sum = 0;
        }
        model.Save();
    }
}
