using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>
/// Lets the game end in its own way when the desktop goes from under its window. The library of the X server would end the process at once,
/// with all that is still to be saved.
/// </summary>
static unsafe class DisplayLoss
{
    static int s_mainThread;
    static Action? s_end;

    /// <param name="end">Called on the main thread, from within whatever needed the display. The process ends with it.</param>
    public static void Handle(Action end)
    {
        (s_mainThread, s_end) = (Environment.CurrentManagedThreadId, end);
        if (SDL_GetCurrentVideoDriver() != "x11" || !NativeLibrary.TryLoad("libX11.so.6", out var library)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, int>, nint>)NativeLibrary.GetExport(library, "XSetIOErrorHandler"))(&End);
        // What a server refuses in its last moments would end the process too, a picture for a window that has just gone for one.
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, nint, int>, nint>)NativeLibrary.GetExport(library, "XSetErrorHandler"))(&Ignore);
    }

    /// <summary>Never returns: drivers and libraries crash sooner or later when they go on without their server.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int End(nint display)
    {
        // Another thread only wanted to wake the main one, which learns of the loss by itself.
        if (Environment.CurrentManagedThreadId != s_mainThread) Thread.Sleep(Timeout.Infinite);
        try
        {
            s_end!();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
        Environment.Exit(1);
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint error) => 0;
}
