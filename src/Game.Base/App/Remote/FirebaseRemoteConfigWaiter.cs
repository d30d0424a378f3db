/*
 * Fetches and activates the remote values, hands them to the mapper and has it fill each loaded
 * RemoteConfig. A fetch or activation that fails or takes too long is only logged by Try, and the
 * later steps go on with the values that RemoteValues then gives.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.App;

/// <summary>Gets the remote values and fills all settings that are in use. Without a network the last known values count.</summary>
sealed class FirebaseRemoteConfigWaiter(FirebaseRemoteFieldsConfig config, FirebaseRemoteConfigsMapper mapper, FirebaseInfrastructureInitializer infrastructure,
    ICloudServices services, IAnalytics analytics, GameTime time) : AbstractWaiter
{
    const string SegmentKey = "group_id";

    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Firebase);

    public override int Order => -68;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (!config.IsRemoteConfigEnable) return true;
        if (!infrastructure.IsCoreReady)
        {
            m_logger.LogWarning("Can not initialize Firebase Remote Configs because Firebase Core was not initialized");
            return true;
        }
        // The timeout ends only the waiting: WaitAsync does not cancel the fetch itself.
        await Try("fetching", () => services.FetchRemoteValues().WaitAsync(TimeSpan.FromSeconds(config.WaitRemotesTimeout), time.GameClock, token));
        await Try("activating", () => services.ActivateRemoteValues().WaitAsync(token));
        // Try swallows the exception of a cancelled wait too, so cancellation is raised again
        // here, before any setting is touched.
        token.ThrowIfCancellationRequested();
        // Has to come before GetConfig, which gives an empty text until the mapper has its values.
        mapper.SetRemoteConfigValues(services.RemoteValues);
        if (mapper.GetConfig(SegmentKey) is { Length: > 0 } segment) analytics.CustomEvent("ab_segment", new() { ["segment_name"] = segment }, trackDefaultParams: false);
        foreach (var settings in RemoteConfig.Loaded) mapper.SetRemoteConfigsValue(settings);
        return true;
    }

    async Task Try(string what, Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (TimeoutException)
        {
            m_logger.LogWarning("Fetch Remote Configs timeout");
        }
        catch (Exception e)
        {
            m_logger.LogWarning($"Error while {what} Remote Configs: {e}");
        }
    }
}
