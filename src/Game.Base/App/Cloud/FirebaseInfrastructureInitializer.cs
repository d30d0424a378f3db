/*
 * Brings up the cloud services and records in Capabilities which of them answered. The waiter at
 * the end calls Initialize, which needs StartCore to succeed and then asks for the ids one after
 * another through Keep. Each id stands alone: when one fails, its flag stays unset and the next is
 * still tried. Other code can read the flags, and the ids from the preferences.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.App;

/// <summary>What of the cloud services works in this run.</summary>
[Flags]
public enum FirebaseCapabilities
{
    /// <summary>
    /// Each value is a bit of its own, so they add up: Core with InstallationsToken is 17.
    /// </summary>
    None = 0,
    Core = 1,
    MessagingToken = 4,
    AnalyticsInstanceId = 8,
    InstallationsToken = 16,
}

public sealed class FirebaseInfrastructureConfig
{
    /// <summary>Seconds.</summary>
    public float WaitDeviceTokenTimeout = 3;
}

/// <summary>Gets the cloud services ready, step by step. Only without the first the others make no sense.</summary>
public sealed class FirebaseInfrastructureInitializer(ICloudServices services, FirebaseInfrastructureConfig config, GameTime time)
{
    /// <summary>The preferences that keep the ids.</summary>
    public const string InstanceIdKey = "firebase_analytics_instance_id", DeviceTokenKey = "firebase_device_token";

    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Firebase);

    /// <summary>
    /// Grows step by step during Initialize, so a flag that is missing before its end may still
    /// come.
    /// </summary>
    public FirebaseCapabilities Capabilities { get; private set; }
    public bool IsCoreReady => Capabilities.HasFlag(FirebaseCapabilities.Core);

    public async Task Initialize(CancellationToken token = default)
    {
        // Without the core no id is asked for, and Capabilities stays as it was.
        if (!await StartCore(token))
        {
            m_logger.LogWarning("Initialization failed on step CheckAndFixDependencies");
            return;
        }
        Capabilities |= FirebaseCapabilities.Core;
        // These two ids are asked for on Android alone; elsewhere their flags stay unset and their
        // preferences untouched.
        if (Device.Current.Platform == PlatformKind.Android)
        {
            await Keep(FirebaseCapabilities.AnalyticsInstanceId, "FirebaseAnalytics Instance Id", InstanceIdKey, () => services.GetAnalyticsInstanceId().WaitAsync(token));
            // Only this id has a time limit, measured by the game clock. When it runs out, the
            // request itself isn't stopped, but its result is no longer kept.
            await Keep(FirebaseCapabilities.MessagingToken, "FirebaseMessaging Device Token", DeviceTokenKey,
                () => services.GetMessagingToken().WaitAsync(TimeSpan.FromSeconds(config.WaitDeviceTokenTimeout), time.GameClock, token));
        }
        // Has no key, so the value is dropped: only the flag tells that it could be had.
        await Keep(FirebaseCapabilities.InstallationsToken, "Instance ID", null, () => services.GetInstallationToken().WaitAsync(token));
    }

    async Task<bool> StartCore(CancellationToken token)
    {
        // Null means that all is well; a text names what is missing and ends the start.
        if (await services.CheckAndFixDependencies().WaitAsync(token) is { } missing)
        {
            m_logger.LogWarning($"Could not resolve all Firebase dependencies: {missing}");
            return false;
        }
        try
        {
            // Reports are let through before the reporter is handed to ProjectDebug. If this
            // throws, ProjectDebug keeps the reporter it had.
            services.EnableCrashReports(Device.Current.Id);
            ProjectDebug.CrashReporter = services;
            return true;
        }
        catch (Exception e)
        {
            m_logger.LogError($"Error occured while try get FirebaseApp: {e}");
            return false;
        }
    }

    /// <summary>Gets an id that may be missing. The preference keeps that of the last time; none of them is ever logged.</summary>
    async Task Keep(FirebaseCapabilities capability, string what, string? key, Func<Task<string>> get)
    {
        try
        {
            // The request is made inside the try, so an exception thrown by the call itself is
            // handled like one from its task.
            var value = await get();
            if (key is not null) Preferences.SetString(key, value);
            // Set only after the value has arrived and been saved, so for an id with a key the
            // flag means that the preference is of this run. Without the flag, the preference may
            // hold an older value or none.
            Capabilities |= capability;
        }
        catch (TimeoutException)
        {
            // Running out of time is logged as plain information, other failures as warnings.
            m_logger.Log($"Get {what} timeout");
        }
        catch (Exception e)
        {
            m_logger.LogWarning($"Error while receiving {what}: {e}");
        }
    }
}

/// <summary>
/// Runs the initializer among the waiters.
/// </summary>
sealed class FirebaseInfrastructureWaiter(FirebaseInfrastructureInitializer initializer) : AbstractWaiter
{
    public override int Order => -70;

    public override async Task<bool> Execute(CancellationToken token)
    {
        await initializer.Initialize(token);
        // True even when the core didn't start: who needs these services has to ask Capabilities
        // or IsCoreReady.
        return true;
    }
}
