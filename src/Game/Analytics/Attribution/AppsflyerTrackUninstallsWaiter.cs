/*
 * Hands the Firebase device token to the attribution SDK during start-up. The token is read from
 * the preferences, so it must have been stored there before this step runs.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Lets the attribution notice when the game is removed.</summary>
sealed class AppsflyerTrackUninstallsWaiter(IAppsFlyerSdk sdk, AppsFlyerConfig config) : AbstractWaiter
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Appsflyer);

    public override int Order => -58;

    public override Task<bool> Execute(CancellationToken token)
    {
        if (!config.UninstallTrackingEnabled) m_logger.Log("Uninstall tracking feature is disabled");
        else if (TrackUninstalls()) m_logger.Log("Uninstall tracking setup succeeded");
        else m_logger.LogError("Uninstall tracking setup failed: Failed to retrieve Firebase Device Token");
        // The result is true even if the token is missing, so that failure shows only in the log.
        return Task.FromResult(true);
    }

    bool TrackUninstalls()
    {
        // A null and an empty token both count as none, and the SDK isn't called.
        if (Preferences.GetString(FirebaseInfrastructureInitializer.DeviceTokenKey) is not { Length: > 0 } deviceToken) return false;
        sdk.UpdateServerUninstallToken(deviceToken, config.UseUninstallSandbox);
        return true;
    }
}
