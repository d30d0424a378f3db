using System.Runtime.InteropServices;
using Zarnock.Engine.Platform;

namespace Zarnock.Desktop;

/// <summary>Where the program answers whoever has started it.</summary>
static partial class Terminal
{
    /// <summary>On Windows a program with a window has no terminal, not even the one that it was started from, until it asks for that.</summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows()) AttachConsole(-1);
    }

    /// <summary>Why there is no game. Who has started it by its icon reads no terminal.</summary>
    public static void TellFailure(string message)
    {
        if (Console.IsErrorRedirected) DesktopPlatform.ShowMessage("Zarnock", message);
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int processId);
}
