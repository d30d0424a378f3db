using Newtonsoft.Json;

namespace Zarnock.Game.Analytics;

/// <summary>From which revenue on a player is among the best 5, 10 … 50 of a hundred in his country.</summary>
public sealed class RevenueSegment
{
    public static readonly int[] All = [5, 10, 15, 20, 25, 50];

    [JsonProperty("country_code")] public string? CountryCode { get; set; }
    [JsonProperty("platform")] public string? Platform { get; set; }
    [JsonProperty("revenuesegm_5")] public decimal RevenueSegm5 { get; set; }
    [JsonProperty("revenuesegm_10")] public decimal RevenueSegm10 { get; set; }
    [JsonProperty("revenuesegm_15")] public decimal RevenueSegm15 { get; set; }
    [JsonProperty("revenuesegm_20")] public decimal RevenueSegm20 { get; set; }
    [JsonProperty("revenuesegm_25")] public decimal RevenueSegm25 { get; set; }
    [JsonProperty("revenuesegm_50")] public decimal RevenueSegm50 { get; set; }

    /// <summary>The best that a revenue reaches; null for none.</summary>
    public int? SegmentOf(decimal revenue)
    {
        var index = Array.FindIndex([RevenueSegm5, RevenueSegm10, RevenueSegm15, RevenueSegm20, RevenueSegm25, RevenueSegm50], threshold => revenue >= threshold);
        return index < 0 ? null : All[index];
    }
}
