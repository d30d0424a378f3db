namespace Zarnock.Game.App;

/// <summary>
/// The services that the game's maker runs for it: settings that change without a new version, reports of problems, and the ids under which
/// they know this installation. Every call may fail.
/// </summary>
public interface ICloudServices : ICrashReporter
{
    Task InitializeAsync();

    /// <summary>Null when all is well, or what is missing.</summary>
    Task<string?> CheckAndFixDependencies();

    /// <summary>Lets reports through from now on, in the name of a device.</summary>
    void EnableCrashReports(string userId);

    Task<string> GetAnalyticsInstanceId();
    Task<string> GetMessagingToken();
    Task<string> GetInstallationToken();

    /// <summary>Gets the newest settings from the server.</summary>
    Task FetchRemoteValues();

    /// <summary>Lets what was fetched count.</summary>
    Task ActivateRemoteValues();

    /// <summary>The settings that count now, by their keys.</summary>
    IReadOnlyDictionary<string, string> RemoteValues { get; }
}
