using System.Globalization;
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

/// <summary>Which months there are, and where those lie that are not with the others.</summary>
public sealed class MonthlyEventMetaData
{
    [JsonProperty("start_date")] public string StartData { get; set; } = "2023_7";
    [JsonProperty("end_date")] public string EndData { get; set; } = "2024_6";
    [JsonProperty("meta_data_items")] public List<MonthlyEventMetaDataItem> MetaDataItemList { get; set; } = [];

    /// <summary>The first day of a month that is written "2024_6" or "2024_06".</summary>
    /// <exception cref="FormatException">It is no month.</exception>
    public static DateTime GetParsedDate(string text) => DateTime.ParseExact(text, "yyyy_M", CultureInfo.InvariantCulture);

    public DateTime GetStartBundlesDate() => GetParsedDate(StartData);

    /// <summary>The first day of the last month.</summary>
    public DateTime GetEndBundlesDate() => GetParsedDate(EndData);

    /// <summary>The first day of the month of a date, or of the nearest month that there is.</summary>
    public DateTime GetNearestMonth(DateTime date) => TimeExtensions.GetClampedDate(GetStartBundlesDate(), GetEndBundlesDate(), date).StartOfMonth();

    /// <summary>The first day of each month that has begun.</summary>
    public IEnumerable<DateTime> GetMonthsUntil(DateTime date) => TimeExtensions.EachMonth(GetStartBundlesDate(), GetNearestMonth(date));

    public MonthlyEventMetaDataItem? GetBundleData(string fileKey) => MetaDataItemList.Find(item => item.GetBundleName() == fileKey);

    /// <summary>Months that can't be read are refused where they arrive, not in the middle of the menu.</summary>
    [System.Runtime.Serialization.OnDeserialized]
    void Check(System.Runtime.Serialization.StreamingContext context) => _ = (GetStartBundlesDate(), GetEndBundlesDate());
}
