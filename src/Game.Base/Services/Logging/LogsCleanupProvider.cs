using Zarnock.Engine;

namespace Zarnock.Game.Services;

static class LogsCleanupProvider
{
    /// <summary>Deletes all log files but the newest.</summary>
    public static void TryCleanupLogs(LogFileConfig config)
    {
        if (!Directory.Exists(config.LogFileDirectoryPath)) return;
        try
        {
            // Not every file system knows when a file was made. Each is written after the one before, so the order is the same.
            var files = Directory.GetFiles(config.LogFileDirectoryPath, $"{config.LogFileNamePrefix}_*.{config.LogFileExtension}");
            foreach (var file in files.OrderBy(File.GetLastWriteTimeUtc).SkipLast(config.MaxLogFileCount)) File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Error while remove old log files {e.Message}\n {e.StackTrace}");
        }
    }
}
