/*
 * Copies the entries of the engine's log into Runtime.log and reads that file back on demand.
 * Initialize opens the file and subscribes OnLog; LateDispose unsubscribes before it closes the
 * writer. The lock keeps writing and closing apart, while readers open the file for themselves
 * without taking it.
 */
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.App;

/// <summary>Everything that was logged since the game started.</summary>
public interface ILogHistory
{
    string GetLogs();
    Task<string> GetLogsAsync();
    string[] GetLogLines();
    Task<string[]> GetLogLinesAsync();
}

/// <summary>Keeps the log of this run in a file. What can't be written is not kept: the log is never a reason to fail.</summary>
sealed class LogHistory(GameTime time) : ILogHistory, IInitializable, ILateDisposable
{
    readonly Lock m_lock = new();
    StreamWriter? m_writer;

    static string LogFilePath => Path.Combine(Folders.Persistent, "Runtime.log");

    public void Initialize()
    {
        try
        {
            Directory.CreateDirectory(Folders.Persistent);
            // Create empties the log of the previous run. AutoFlush passes each line on at once,
            // so a reader that opens the file meanwhile finds it.
            m_writer = new(new FileStream(LogFilePath, FileMode.Create, FileAccess.Write, FileShare.Read), new UTF8Encoding(false)) { AutoFlush = true };
            // Comes last: when opening fails, nothing is subscribed and the writer stays null.
            Log.Written += OnLog;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
        }
    }

    public void LateDispose()
    {
        Log.Written -= OnLog;
        lock (m_lock) m_writer?.Dispose();
    }

    public string GetLogs()
    {
        using var reader = Open();
        return reader.ReadToEnd();
    }

    public async Task<string> GetLogsAsync()
    {
        using var reader = Open();
        return await reader.ReadToEndAsync();
    }

    /// <summary>
    /// Each entry ends with a line break, so the last element is empty; a message of several lines
    /// takes several elements.
    /// </summary>
    public string[] GetLogLines() => GetLogs().Split('\n');
    public async Task<string[]> GetLogLinesAsync() => (await GetLogsAsync()).Split('\n');

    /// <summary>
    /// The sharing must allow writing, because the writer still holds the file open. Without a file
    /// the result is empty text.
    /// </summary>
    static StreamReader Open() => File.Exists(LogFilePath)
        ? new(new FileStream(LogFilePath, FileMode.Open, FileAccess.Read, FileShare.ReadWrite))
        : new(Stream.Null);

    void OnLog(LogEntry entry)
    {
        lock (m_lock)
        {
            try
            {
                m_writer?.WriteLine($"[{time.LocalNow:T}] {entry.Severity}: {entry.Message}");
            }
            catch (Exception e) when (e is IOException or ObjectDisposedException)
            {
                // Logging this would come back here.
            }
        }
    }
}
