using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Desktop;

/// <summary>What a player's terminal tells of the log: errors. A folder that can't be written makes dozens of them, and is told once.</summary>
static class PlayerTerminal
{
    static bool s_hasToldOfFolder;

    public static void Tell(LogEntry entry)
    {
        if (entry.Severity is not (LogSeverity.Error or LogSeverity.Exception)) return;
        if (FindDiskError(entry.Exception) is not { } error) Log.ToConsole(entry);
        else if (!s_hasToldOfFolder)
        {
            s_hasToldOfFolder = true;
            Console.Error.WriteLine($"Your progress can't be saved in \"{Folders.Persistent}\": {error.Message}");
        }
    }

    static Exception? FindDiskError(Exception? error) => error switch
    {
        null or FileNotFoundException => null,
        IOException or UnauthorizedAccessException => error,
        _ => FindDiskError(error.InnerException),
    };
}
