/*
 * Books each paid impression in the analytics model, then reports it. The order is: update the
 * totals and CPM data, save, signal, send the impression events, tell the revenue loggers, feed
 * the summing senders, and last check whether enough new revenue has gathered for the value event.
 * That last step compares the cumulative revenue with what the model says was already sent, so it
 * relies on the booking at the start.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Books what each advertisement has earned, and tells all who count it.</summary>
sealed class AdRevenueAccounting(AnalyticsModel model, IAnalytics analytics, AdAnalytics adAnalytics, AdValueActualEventConfig valueConfig, IAdRevenueLogger[] revenueLoggers,
    MaxAdRevenueEventsSender revenueSender, MaxAdImpressionEventsSender impressionsSender, MaxAdFirstImpressionsEventSender firstImpressionsSender, SignalBus signalBus)
{
    const string ValueEvent = "ad_value_actual_1";

    static CategoryLogger Logger => MetaLogger.Get(LogCategories.Applovin);

    /// <param name="countsAs">An interstitial may have stood in for a video.</param>
    public void OnAdRevenuePaidEvent(AdInfo ad, AdFormat countsAs)
    {
        // Sums use five decimals and the CPM data four, while the revenue loggers get the
        // unrounded amount.
        var (revenue, second) = (ad.RoundRevenue(5), TimeExtensions.GetNowTimestamp());
        model.Data.CumulativeRevenue += revenue;
        model.Data.AdsRevenue.TryAdd(second, revenue);
        if (countsAs is AdFormat.Interstitial or AdFormat.Rewarded)
            UpdateCpmData(countsAs == AdFormat.Rewarded ? model.Data.RewardCPM : model.Data.InterCPM, ad.RoundRevenue(4), second);
        model.Save();
        // Fired after the total is raised and saved, so listeners read the new sum.
        signalBus.TryFire<CumulativeRevenueUpdate>();

        adAnalytics.SendImpression(ad, countsAs);
        foreach (var logger in revenueLoggers)
            logger.LogAdRevenue(ad.NetworkName, ad.Revenue, "USD",
                new() { ["network_placement"] = ad.NetworkPlacement, ["ad_unit_id"] = ad.AdUnitIdentifier, ["ad_format"] = ad.AdFormat });
        Aggregate(revenue, countsAs);
        SendActualValue();
    }

    /// <summary>Adds to the sums that are reported now and then.</summary>
    public void Aggregate(decimal revenue, AdFormat format)
    {
        revenueSender.AddMaxAdRevenueEvent(revenue);
        // Other formats count only towards the revenue of all types. Banners go on to the sums
        // with banners, but not to the first impressions without them.
        if (format is not (AdFormat.Interstitial or AdFormat.Rewarded or AdFormat.Banner)) return;
        impressionsSender.AddMaxAdImpressionWithBannerEvent(revenue);
        firstImpressionsSender.AddEventFirstImpressionsWithBanner(revenue);
        if (format != AdFormat.Banner) firstImpressionsSender.AddEventFirstImpressions(revenue);
    }

    static void UpdateCpmData(CpmData cpm, decimal revenue, long second)
    {
        // -1 marks a first value not yet set; it is written once, while Last follows every call.
        if (cpm.First == -1) cpm.First = revenue;
        cpm.All.TryAdd(second, revenue);
        cpm.Last = revenue;
    }

    void SendActualValue()
    {
        var (rules, sent) = (valueConfig.Data, model.Data.AdValueActual);
        if (!rules.IsEnabled || model.SinceFirstLaunch.TotalDays >= rules.Days) return;
        // Until something has been sent the unit is the threshold, afterwards the step.
        var (name, unit) = sent.TotalSent <= 0 ? ("threshold", (decimal)rules.Threshold) : ("step", (decimal)rules.Step);
        // The unit is a divisor below, so zero or less ends here with a warning.
        if (unit <= 0)
        {
            Logger.LogWarning($"Can not send event '{ValueEvent}': {name} is {unit}, expected value greater than zero");
            return;
        }
        // Only whole units are sent; the rest waits. With threshold 1 and step 2, a total of 1.30
        // sends 1. At 3.10 the unsent 2.10 holds one step, so 2 is sent and TotalSent becomes 3.
        var value = unit * Math.Floor((model.Data.CumulativeRevenue - sent.TotalSent) / unit);
        if (value <= 0) return;
        analytics.CustomEvent(ValueEvent, new() { ["af_currency"] = "USD", ["currency"] = "USD", ["value"] = (double)value, ["af_revenue"] = (float)value }, AnalyticsType.All);
        Logger.Log($"Increased '{ValueEvent}' total sent value: {sent.TotalSent} -> {sent.TotalSent + value}");
        sent.TotalSent += value;
        model.Save();
    }
}
