using System.Globalization;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Is told what each advertisement has brought in.</summary>
public interface IAdRevenueLogger
{
    void LogAdRevenue(string monetizationNetworkName, double revenue, string currency, Dictionary<string, object?>? additionalParams);
}

/// <summary>Reports amounts that advertisements have brought in, under names of its own choice.</summary>
public abstract class AbstractAdAnalyticsEventSender(IAnalytics analytics)
{
    protected IAnalytics Analytics => analytics;

    protected void SendEvent(string eventName, decimal revenueValue) =>
        analytics.CustomEvent(eventName, new() { ["value"] = revenueValue, ["currency"] = "USD" }, trackDefaultParams: false);

    /// <summary>Tells developers what waits to be reported.</summary>
    protected static void LogSum(string countName, decimal count, string valueName, decimal value) =>
        MetaLogger.Get(LogCategories.Analytics).Log(string.Create(CultureInfo.InvariantCulture, $"{countName}: {count}, {valueName}: {value}"));
}
