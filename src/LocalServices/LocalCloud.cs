/*
 * Serves remote settings and problem reports without a cloud behind them. Settings arrive in two
 * steps: FetchRemoteValues requests them over WebCall and holds them in m_fetched, and
 * RemoteValues shows them only after ActivateRemoteValues has run. Report writes to a local log,
 * and does nothing until EnableCrashReports has been called.
 */
using System.Text.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.LocalServices;

/// <summary>Answers for the game maker's cloud: remote settings come from the content, reports of problems go to a file that the player can send.</summary>
public sealed class LocalCloud(GameTime time) : ICloudServices
{
    const string RemoteValuesAddress = $"{LocalServer.Address}remote-values.json";
    const long ReportsLimit = 1 << 20;

    readonly Lock m_lock = new();
    Dictionary<string, string> m_fetched = [], m_active = [];
    bool m_sendsReports;

    public static string ReportsPath => Path.Combine(Folders.Persistent, "problems.log");

    public IReadOnlyDictionary<string, string> RemoteValues => m_active;

    public Task InitializeAsync() => Task.CompletedTask;
    public Task<string?> CheckAndFixDependencies() => Task.FromResult<string?>(null);
    public void EnableCrashReports(string userId) => m_sendsReports = true;

    // An installation is known by nothing but its random id.
    public Task<string> GetAnalyticsInstanceId() => Task.FromResult(Device.Current.Id);
    public Task<string> GetMessagingToken() => Task.FromResult(Device.Current.Id);
    public Task<string> GetInstallationToken() => Task.FromResult(Device.Current.Id);

    public async Task FetchRemoteValues()
    {
        using var call = WebCall.Get(RemoteValuesAddress);
        await call.SendAsync();
        if (call.Result != WebResult.Success) throw new IOException(call.Error);
        using var values = JsonDocument.Parse(call.Data);
        // The field is assigned only once the whole answer is parsed, so a failed fetch leaves the
        // earlier values in place. Strings are stored without quotes, other kinds as their JSON
        // text: a number 5 becomes "5".
        m_fetched = values.RootElement.EnumerateObject().ToDictionary(value => value.Name, value => value.Value.ToString());
    }

    public Task ActivateRemoteValues()
    {
        m_active = m_fetched;
        return Task.CompletedTask;
    }

    public void Report(string message)
    {
        if (!m_sendsReports) return;
        lock (m_lock)
        {
            try
            {
                // The size is checked before appending, so the file may pass 1,048,576 bytes by
                // one message. The next report then moves it to ".old", replacing the previous
                // one, which leaves two files at most.
                if (new FileInfo(ReportsPath) is { Exists: true, Length: > ReportsLimit }) File.Move(ReportsPath, ReportsPath + ".old", overwrite: true);
                File.AppendAllText(ReportsPath, $"{time.UtcNow:u} {message}{Environment.NewLine}");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Write(new(LogSeverity.Warning, $"A problem can't be reported: {e.Message}", e));
            }
        }
    }
}
