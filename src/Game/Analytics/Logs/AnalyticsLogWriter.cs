/*
 * Keeps at most one log file open and adds lines to it. StartWrite closes the former file and
 * creates a new one; StopWrite closes it and empties CurrentLogFilePath, by which others tell
 * whether writing is on.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.Analytics;

sealed class AnalyticsLogWriter(GameTime time) : IAnalyticsLogWriter, IDisposable
{
    StreamWriter? m_file;

    /// <summary>
    /// The file written to last comes first; the array is empty while the folder doesn't exist.
    /// </summary>
    public string[] SavedLogsPaths => Directory.Exists(LogsFolder) ? [.. Directory.GetFiles(LogsFolder).OrderByDescending(File.GetLastWriteTimeUtc)] : [];
    public string CurrentLogFilePath { get; private set; } = "";

    static string LogsFolder => Path.Combine(Folders.Persistent, "app_logs");

    public void StartWrite()
    {
        StopWrite();
        Directory.CreateDirectory(LogsFolder);
        var device = Device.Current;
        // Not every system allows colons in a name.
        var path = Path.Combine(LogsFolder, $"{device.ProductName}_{device.AppVersion}_{AnalyticsPlatform.Name}_{time.LocalNow:dd.MM.yyyy_HH-mm-ss}_{Guid.NewGuid()}.log");
        // AutoFlush hands over each line at once, and FileShare.Read lets the log be read while it
        // is open. CreateNew throws if the name exists, which the Guid prevents.
        m_file = new(new FileStream(path, FileMode.CreateNew, FileAccess.Write, FileShare.Read)) { AutoFlush = true };
        // Set only after the file has opened, so a failed start leaves the path empty.
        CurrentLogFilePath = path;
    }

    public void StopWrite()
    {
        (var file, m_file, CurrentLogFilePath) = (m_file, null, "");
        // The fields are already cleared here, so a second call finds nothing to close.
        file?.Dispose();
    }

    public void AddLine(string log)
    {
        if (m_file is null) Log.Info("Can't write log, file is null!");
        else m_file.WriteLine(log);
    }

    public void Dispose() => StopWrite();
}
