/*
 * Runs the attribution as a start-up step: it reports a request, waits for the manager's answer,
 * fills the conversion data and stores the SDK's id as a runtime variable. Without a connection
 * the manager isn't started and the conversion data isn't initialized, but the step still
 * succeeds. A timeout is also no failure; other exceptions make the step return false, and a
 * cancellation passes on to the caller.
 */
using System.Globalization;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Waits a few seconds to learn what brought the player. Without a network the attribution rests until the next start.</summary>
sealed class AppsflyerWaiter(AppsFlyerManager manager, IAppsFlyerSdk sdk, ConversionData conversionData, AppsFlyerConfig config, IAnalytics analytics,
    RuntimeVars runtimeVars, GameTime time) : AbstractWaiter
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Appsflyer);

    public override int Order => -71;

    public override async Task<bool> Execute(CancellationToken token)
    {
        try
        {
            SendAttributionStatusEvent("request");
            if (NetworkExtension.CheckInternetConnection()) await GetConversionData(token);
            m_logger.Log("ConversionData inited");
            runtimeVars.Set(AnalyticsRuntimeVars.UserId, sdk.AppsFlyerId);
            m_logger.Log($"AppsflyerId set value: {sdk.AppsFlyerId}");
            return true;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            m_logger.LogError($"AppsflyerWaiter failed: {e.Message}");
            return false;
        }
    }

    async Task GetConversionData(CancellationToken token)
    {
        try
        {
            // The timeout ends only this wait, not the manager's task, but an answer that comes
            // later no longer reaches conversionData. The unscaled clock is meant to keep the
            // limit, 3 seconds by default, independent of the game's speed.
            conversionData.Initialize(await manager.InitializeAsync().WaitAsync(TimeSpan.FromSeconds(config.ConversionDataTimeout), time.UnscaledClock, token));
        }
        catch (TimeoutException)
        {
            m_logger.LogWarning("ConversionData timeout");
        }
        finally
        {
            // Sent whether the wait brought data, timed out or was cancelled.
            SendAttributionStatusEvent("reply");
        }
    }

    void SendAttributionStatusEvent(string action) => analytics.CustomEvent("appsflyer_attribution_status",
        new() { ["action"] = action, ["request_timestamp"] = TimeExtensions.GetNowTimestamp().ToString(CultureInfo.InvariantCulture) }, AnalyticsType.RudderStack);
}
