using Newtonsoft.Json;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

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

sealed class CombinedEventsJSONLoader(CombinedEventsConfig config)
{
    const int RequestTimeout = 3, RequestMaxTryCount = 3;

    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.UACombinedEvents);

    /// <summary>Stays empty when they can't be had.</summary>
    public List<RevenueSegment> Result { get; } = [];

    public async Task Load(CancellationToken token)
    {
        if (config.CombinedEventsJsonURL == "") return;
        for (var attempt = 0; attempt < RequestMaxTryCount; attempt++)
            if (await PerformLoad(config.CombinedEventsJsonURL, token)) return;
    }

    /// <summary>False when asking again may help.</summary>
    async Task<bool> PerformLoad(string url, CancellationToken token)
    {
        using var call = WebCall.Get(url, RequestTimeout);
        await call.SendAsync(token);
        if (call.Error == "Request timeout") m_logger.LogWarning($"JSON load fail, timeout {RequestTimeout} sec reached!");
        if (call.Result != WebResult.Success) return false;
        try
        {
            Result.AddRange(JsonConvert.DeserializeObject<List<RevenueSegment?>>(call.Text)?.OfType<RevenueSegment>() ?? []);
            m_logger.Log($"JSON loaded, url: {url}");
        }
        catch (JsonException e)
        {
            m_logger.LogError($"Error on parse loaded JSON with revenue segments, events \"revenuesegm\" will not work.\nJSON url: {url}.\nException: {e.Message}");
        }
        return true;
    }
}
