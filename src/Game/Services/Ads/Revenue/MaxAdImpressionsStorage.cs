/*
 * Holds the saved counters and sums behind the ad revenue events, in two models: one for the
 * impression and threshold events, one for the batches sent to the attribution. The senders change
 * the fields directly and must call Save themselves; only Clear does both.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>The sums that wait to be reported, in US dollars.</summary>
public sealed class MaxAdImpressionsStorage
{
    // Counted since the installation; earned since the last report.
    public int FirstImpressionsEventsCount;
    public decimal FirstImpressionsRevenue;
    public int FirstImpressionsWithBannerEventsCount;
    public decimal FirstImpressionsWithBannerRevenue;

    /// <summary>
    /// Running totals that the senders raise but do not reset, unlike the entries in the list
    /// below.
    /// </summary>
    public decimal MaxAdNImpressionsWithBannerEventsCount, MaxAdNImpressionsWithBannerRevenue;
    public List<MaxAdImpressionsEventData> MaxAdNImpressionsWithBannerData = [];

    public decimal MaxAdEventsCountAllAdTypes, MaxAdRevenueAllAdTypes;
    public List<MaxAdRevenueEventData> MaxAdRevenueData = [];
}

public sealed class MaxAdImpressionsEventData : MaxAdRevenueEventData
{
    public int EventsCount;
}

[StoredAs("Zarnock.Ads.MaxAdImpressionsModel")]
public sealed class MaxAdImpressionsModel : DataModel<MaxAdImpressionsStorage>, IAutoBindDataModel, IAutoLoadDataModel;

public sealed class RoasCacheStorage
{
    public int EventsCount;
    public decimal RevenueValue;
}

[StoredAs("Zarnock.Ads.RoasCacheModel")]
public sealed class RoasCacheModel : DataModel<RoasCacheStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>
    /// Saving at once keeps a batch already sent from being loaded and sent again after a restart.
    /// </summary>
    public void Clear()
    {
        (Data.EventsCount, Data.RevenueValue) = (0, 0);
        Save();
    }
}
