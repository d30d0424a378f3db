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

    public decimal MaxAdNImpressionsWithBannerEventsCount, MaxAdNImpressionsWithBannerRevenue;
    public List<MaxAdImpressionsEventData> MaxAdNImpressionsWithBannerData = [];

    public decimal MaxAdEventsCountAllAdTypes, MaxAdRevenueAllAdTypes;
    public List<MaxAdRevenueEventData> MaxAdRevenueData = [];
}

/// <summary>What was earned since an event was last sent.</summary>
public class MaxAdRevenueEventData
{
    public string EventName = "";
    public decimal Revenue;

    /// <summary>Made when it is first needed.</summary>
    public static T Of<T>(List<T> entries, string eventName) where T : MaxAdRevenueEventData, new()
    {
        if (entries.Find(entry => entry.EventName == eventName) is not { } known) entries.Add(known = new() { EventName = eventName });
        return known;
    }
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
    public void Clear()
    {
        (Data.EventsCount, Data.RevenueValue) = (0, 0);
        Save();
    }
}
