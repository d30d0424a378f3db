/*
 * Reports advertisement revenue gained since the previous report, on offers picked by remote
 * settings. Counters and the last total lie in the analytics storage, so the rhythm outlasts a
 * restart.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

public sealed class VelkAnalyticsRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("ad_value_actual_2_remote_data", typeof(AdValueActualRemoteData))]
    public AdValueActualRemoteData AdValueActualRemoteData { get; set; } = new();
}

/// <summary>Tells now and then what the advertisements of a new player have brought in since the last time.</summary>
public sealed class AdValueActualEvent(IAnalytics analytics, VelkAnalyticsRemoteConfig remoteConfig, AnalyticsStorageModel storageModel,
    GrowthbookDataModel growthbookDataModel, AnalyticsModel analyticsModel)
{
    const string Name = "ad_value_actual_2";

    /// <summary>To be called for each offer of a video.</summary>
    public void TrySendAdValueActualEvent()
    {
        var (settings, counts) = (remoteConfig.AdValueActualRemoteData, storageModel.Data.AdValueActualData);
        if (!settings.IsEnabled || settings.Days == 0) return;
        var days = TimeExtensions.GetDifferenceInDays(growthbookDataModel.Data.InstallTime, TimeExtensions.GetNowTimestamp());
        // The offer is counted even when the days are over, because the increment comes first.
        if (++counts.RewardRequestSendCount >= settings.Threshold && days <= settings.Days)
        {
            // With Threshold 3, Step 2 and counters at 0, offers 3, 5 and 7 send, as StepCount is
            // then 0, 2 and 4. With Step 0 only StepCount 0 sends.
            if ((settings.Step == 0 ? counts.StepCount : counts.StepCount % settings.Step) == 0) Send(counts);
            counts.StepCount++;
        }
        storageModel.Save();
    }

    void Send(AnalyticsAdValueActualData counts)
    {
        var total = analyticsModel.Data.AdsRevenue.Values.Sum();
        var value = total - Math.Max(counts.LastRevenueValue, 0);
        // Set before the check below, so the next difference starts from this total even if
        // nothing is sent. A total of 0.5 after 0.3 reports 0.2.
        counts.LastRevenueValue = total;
        if (value <= 0) return;
        analytics.CustomEvent(Name, new() { ["currency"] = "USD", ["value"] = value }, AnalyticsType.Firebase, trackDefaultParams: false);
        analytics.CustomEvent(Name, new() { ["af_currency"] = "USD", ["af_revenue"] = value, ["value"] = value }, AnalyticsType.UA, trackDefaultParams: false);
    }
}
