/*
 * Fetches the revenue thresholds by country and platform that CombinedEvents looks up in Result.
 * Load makes up to three requests, one straight after the other, and ends without an exception
 * when none succeeds or the JSON is bad, leaving Result empty.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

sealed class CombinedEventsJSONLoader(CombinedEventsConfig config)
{
    const int RequestTimeout = 3, RequestMaxTryCount = 3;

    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.UACombinedEvents);

    /// <summary>Stays empty when they can't be had.</summary>
    public List<RevenueSegment> Result { get; } = [];

    public async Task Load(CancellationToken token)
    {
        // Without an address there is nothing to ask for, and Result stays empty.
        if (config.CombinedEventsJsonURL == "") return;
        for (var attempt = 0; attempt < RequestMaxTryCount; attempt++)
            if (await PerformLoad(config.CombinedEventsJsonURL, token)) return;
    }

    /// <summary>False when asking again may help.</summary>
    async Task<bool> PerformLoad(string url, CancellationToken token)
    {
        using var call = WebCall.Get(url, RequestTimeout);
        await call.SendAsync(token);
        if (call.HasTimedOut) m_logger.LogWarning($"JSON load fail, timeout {RequestTimeout} sec reached!");
        if (call.Result != WebResult.Success) return false;
        try
        {
            // The whole text is parsed before anything is added, so a parse error leaves Result
            // untouched. Empty text or a JSON null adds nothing. A second Load would append to the
            // first.
            Result.AddRange(JsonConvert.DeserializeObject<List<RevenueSegment>>(call.Text, RemoteField.JsonSettings) ?? []);
            m_logger.Log($"JSON loaded, url: {url}");
        }
        catch (JsonException e)
        {
            m_logger.LogError($"Error on parse loaded JSON with revenue segments, events \"revenuesegm\" will not work.\nJSON url: {url}.\nException: {e.Message}");
        }
        // Also true after a parse error, which ends the tries in Load.
        return true;
    }
}
