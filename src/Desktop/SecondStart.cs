using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Desktop;

/// <summary>
/// A second start with the same saves has the game that is running come to the front. It asks by a file beside the saves, which the running game
/// takes away as its answer.
/// </summary>
static partial class SecondStart
{
    const string FileName = "come-to-front";

    /// <summary>Nobody waits longer for a window.</summary>
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(3);

    static string FilePath => Path.Combine(Folders.Persistent, FileName);

    /// <summary>False when the running game doesn't answer.</summary>
    public static bool CallRunningGame()
    {
        try
        {
            // Windows lets only the program that the player has just started decide who comes to the front.
            if (OperatingSystem.IsWindows()) AllowSetForegroundWindow(-1);
            File.Delete(FilePath);
            new FileStream(FilePath, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete).Dispose();
            if (SpinWait.SpinUntil(static () => !File.Exists(FilePath), s_patience)) return true;
            File.Delete(FilePath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning(e.Message);
        }
        return false;
    }

    /// <summary>Calls back, on another thread, for each further start.</summary>
    public static IDisposable? Answer(Action comeToFront)
    {
        try
        {
            var watcher = new FileSystemWatcher(Folders.Persistent, FileName) { NotifyFilter = NotifyFilters.FileName };
            watcher.Created += (_, _) =>
            {
                comeToFront();
                TryDelete();
            };
            watcher.EnableRaisingEvents = true;
            return watcher;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // Then a second start says so.
            return null;
        }
    }

    static void TryDelete()
    {
        try
        {
            File.Delete(FilePath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The other start then takes it away itself.
        }
    }

    [LibraryImport("user32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AllowSetForegroundWindow(int processId);
}
