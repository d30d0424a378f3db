using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>
/// Lets the game end in its own way when the desktop goes from under its window. Left to themselves, the libraries of an X server would end the
/// process at once, with all that is still to be saved, and those of Wayland might wait for ever. Windows ends it when the player logs out or shuts
/// the computer down.
/// </summary>
static unsafe partial class DisplayLoss
{
    struct Polled
    {
        public int Connection;
        public short Asked, Told;
    }

    static int s_mainThread;
    static Action? s_end;

    /// <summary>The connection to a Wayland desktop.</summary>
    static int? s_connection;
    static delegate* unmanaged[Cdecl]<Polled*, nuint, int, int> s_poll;

    /// <summary>What the window on Windows does with its messages.</summary>
    static nint s_windowProcedure;

    /// <summary>Whether a Wayland desktop has gone: ask before each call that reads events. An X server's end calls <c>End</c> by itself.</summary>
    public static bool HasHappened
    {
        get
        {
            if (s_connection is not { } connection) return false;
            // That the other side has gone is told unasked.
            var polled = new Polled { Connection = connection };
            return s_poll(&polled, 1, 0) > 0;
        }
    }

    /// <param name="window">The game's window.</param>
    /// <param name="end">Called on the main thread, from within whatever needed the X server or read the events of Windows. The process ends with it.</param>
    public static void Handle(SdlWindow window, Action end)
    {
        (s_mainThread, s_end) = (Environment.CurrentManagedThreadId, end);
        var driver = SDL_GetCurrentVideoDriver();
        if (driver == "x11" && NativeLibrary.TryLoad("libX11.so.6", out var library))
        {
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, int>, nint>)NativeLibrary.GetExport(library, "XSetIOErrorHandler"))(&End);
            // A request that the server refuses would end the process too, such as a picture for a window that has just gone.
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, nint, int>, nint>)NativeLibrary.GetExport(library, "XSetErrorHandler"))(&Ignore);
        }
        else if (driver == "wayland" && NativeLibrary.TryLoad("libwayland-client.so.0", out library)
            && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "poll", out var poll))
        {
            var display = SDL_GetPointerProperty(SDL_GetWindowProperties(window.Handle), SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);
            s_poll = (delegate* unmanaged[Cdecl]<Polled*, nuint, int, int>)poll;
            s_connection = ((delegate* unmanaged[Cdecl]<nint, int>)NativeLibrary.GetExport(library, "wl_display_get_fd"))(display);
        }
        else if (driver == "windows")
        {
            const int Procedure = -4;
            var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window.Handle), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
            s_windowProcedure = GetWindowLongPtrW(handle, Procedure);
            SetWindowLongPtrW(handle, Procedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&TakeMessage);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int End(nint display)
    {
        // Another thread only wanted to wake the main one, which learns of the loss by itself.
        if (Environment.CurrentManagedThreadId != s_mainThread) Thread.Sleep(Timeout.Infinite);
        End();
        return 0;
    }

    [UnmanagedCallersOnly]
    static nint TakeMessage(nint window, uint message, nint first, nint second)
    {
        const uint EndOfSession = 0x16;
        // First all programs are asked, and one may object.
        if (message == EndOfSession && first != 0) End();
        return CallWindowProcW(s_windowProcedure, window, message, first, second);
    }

    /// <summary>Never returns: drivers and libraries crash sooner or later when they go on without their server.</summary>
    static void End()
    {
        try
        {
            s_end!();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
        Environment.Exit(1);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint error) => 0;

    [LibraryImport("user32.dll")] private static partial nint GetWindowLongPtrW(nint window, int index);
    [LibraryImport("user32.dll")] private static partial nint SetWindowLongPtrW(nint window, int index, nint value);
    [LibraryImport("user32.dll")] private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);
}
