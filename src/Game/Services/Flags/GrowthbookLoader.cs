/*
 * Fetches the definitions' text with one web request, bounded by the configured timeout and the
 * caller's token. An empty address, a failed request and a cancelled one end alike in null, with
 * the cause told only in the log.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Downloads definitions.</summary>
class GrowthbookLoader(GrowthbookConfig config, GameTime time)
{
    protected CategoryLogger Logger { get; } = MetaLogger.Get(LogCategories.Growthbook);
    protected GrowthbookConfig Config => config;

    /// <summary>Null when none came in time.</summary>
    public virtual async Task<string?> LoadFeatures(string url, CancellationToken token)
    {
        if (url == "")
        {
            Logger.LogWarning("Growthbook url is empty");
            return null;
        }
        Logger.Log(url);
        // Counted on the unscaled clock, so the game's time scale doesn't stretch or shorten the
        // wait.
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(config.WaitRemotesTimeout), time.UnscaledClock);
        using var giveUp = CancellationTokenSource.CreateLinkedTokenSource(timeout.Token, token);
        using var call = WebCall.Get(url);
        // The timeout and the caller's own cancellation both end here as null, not as an
        // exception; a caller that must tell them apart has to check its token, as
        // GrowthbookIniter.Init does.
        if (await call.SendAsync(giveUp.Token).WasCancelled()) return null;

        var (page, text) = (url.Split('/')[^1], call.Result == WebResult.Success ? call.Text : null);
        Logger.Log($"webRequest.result {call.Result}");
        if (text is null) Logger.Log($"{page}: {(call.Result == WebResult.ProtocolError ? "HTTP Error" : "Error")}: {call.Error}");
        else if (Logger.IsEnabled(LogLevel.Info)) Logger.Log($"{page}:\nReceived: {text}");
        return text;
    }
}
