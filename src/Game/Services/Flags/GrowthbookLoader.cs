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
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(config.WaitRemotesTimeout), time.UnscaledClock);
        using var giveUp = CancellationTokenSource.CreateLinkedTokenSource(timeout.Token, token);
        using var call = WebCall.Get(url);
        if (await call.SendAsync(giveUp.Token).WasCancelled()) return null;

        var (page, text) = (url.Split('/')[^1], call.Result == WebResult.Success ? call.Text : null);
        Logger.Log($"webRequest.result {call.Result}");
        if (text is null) Logger.Log($"{page}: {(call.Result == WebResult.ProtocolError ? "HTTP Error" : "Error")}: {call.Error}");
        else if (Logger.IsEnabled(LogLevel.Info)) Logger.Log($"{page}:\nReceived: {text}");
        return text;
    }
}

sealed class GrowthbookDeserializer(GrowthbookErrorLogger errors)
{
    /// <summary>Null for a text that holds no definitions.</summary>
    public FeaturesResult? DeserializeFeatures(string text)
    {
        try
        {
            return FeaturesResult.Parse(text);
        }
        catch (Exception e)
        {
            errors.LogError($"Growthbook parsing features exception: {e.Message}");
            return null;
        }
    }
}

/// <summary>What goes wrong with the flags goes to the log, and to the developers.</summary>
sealed class GrowthbookErrorLogger(GrowthbookConfig config)
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Growthbook);

    public void LogError(string message)
    {
        m_logger.LogError(message);
        try
        {
            if (config.LogErrorsToCrashlytics) ProjectDebug.CrashReporter?.Report(message);
        }
        catch (Exception)
        {
            m_logger.LogError($"Can't send exception to Firebase Crashlytics: \"{message}\"");
        }
    }
}
