/*
 * Adds each ad's revenue to one saved entry per configured threshold, and sends and empties an
 * entry once it reaches its threshold. Thresholds fill independently, so one ad can trigger
 * several events.
 */
using System.Globalization;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Services;

/// <summary>Reports each time that certain amounts have come together.</summary>
sealed class MaxAdRevenueEventsSender(AbstractAdConfig adConfig, IAnalytics analytics, MaxAdImpressionsModel model) : AbstractAdAnalyticsEventSender(analytics)
{
    public void AddMaxAdRevenueEvent(decimal revenue)
    {
        model.Data.MaxAdEventsCountAllAdTypes++;
        model.Data.MaxAdRevenueAllAdTypes += revenue;
        LogSum("'ad_revenue_N_all_ad_types' events cache, total events count", model.Data.MaxAdEventsCountAllAdTypes, "total value", model.Data.MaxAdRevenueAllAdTypes);
        foreach (decimal threshold in adConfig.MaxAdRevenueNAllAdTypes)
        {
            // The name doubles as the entry's key, so it must come out the same in every culture:
            // 0.5 always becomes "0_5".
            var name = string.Create(CultureInfo.InvariantCulture, $"ad_revenue_{threshold}_all_ad_types").Replace('.', '_');
            var entry = MaxAdRevenueEventData.Of(model.Data.MaxAdRevenueData, name);
            entry.Revenue += revenue;
            if (entry.Revenue < threshold) continue;
            SendEvent(name, entry.Revenue);
            entry.Revenue = 0;
        }
        model.Save();
    }
}
