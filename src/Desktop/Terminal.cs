using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;

namespace Zarnock.Desktop;

/// <summary>Where the program answers whoever has started it.</summary>
static partial class Terminal
{
    const uint ErrorIcon = 0x10;

    static bool s_hasToldOfFolder;

    /// <summary>On Windows a program with a window has no terminal, not even the one that it was started from, until it asks for that.</summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows()) AttachConsole(-1);
    }

    /// <summary>Why there is no game. Who has started it by its icon reads no terminal.</summary>
    public static void TellFailure(string message)
    {
        if (!Console.IsErrorRedirected) return;
        // Opened inside a ZIP file, or taken out of its folder, the program has none of its libraries. Only Windows has a box of its own.
        if (OperatingSystem.IsWindows()) ShowMessage(0, message, "Zarnock", ErrorIcon);
        else
            try { DesktopPlatform.ShowMessage("Zarnock", message); }
            catch (DllNotFoundException) { }
    }

    /// <summary>What a player's terminal tells of the log: errors. A folder that can't be written makes dozens of them, and is told once.</summary>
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

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int processId);

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowMessage(nint window, string text, string title, uint kind);
}
