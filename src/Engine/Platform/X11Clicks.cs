using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>
/// Keeps one click from being two. An X server tells of each press and release twice: of the mouse, and of the pointer that all mice move. The
/// second news waits for the window manager, and after a short click, as of a touchpad, it comes when the button is up again: the library takes
/// it for a click of its own.
/// </summary>
static unsafe class X11Clicks
{
    const int ButtonPress = 4, ButtonRelease = 5, GenericEvent = 35;

    /// <summary>The server's time of the press or release that the library is just being told of. Both news have the same.</summary>
    static nuint? s_time;
    static nuint s_lastDown, s_lastUp;

    /// <summary>Call it when the window is open.</summary>
    public static void Count()
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        SDL_SetX11EventHook(&Note, 0);
        SDL_SetEventFilter(&IsNew, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Note(nint userdata, nint input)
    {
        // An event of the server's extension for several mice, and in it what has happened: both as far as their times.
        var (kind, happened, news) = (*(int*)input, *(int*)(input + 36), *(nint*)(input + 48));
        s_time = kind == GenericEvent && happened is ButtonPress or ButtonRelease && news != 0 ? *(nuint*)(news + 40) : null;
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool IsNew(nint userdata, SDL_Event* e) => (SDL_EventType)e->type switch
    {
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN => IsLater(ref s_lastDown),
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP => IsLater(ref s_lastUp),
        _ => true,
    };

    static bool IsLater(ref nuint last)
    {
        if (s_time is not { } time) return true;
        // The server counts milliseconds in 32 bits, and begins anew after seven weeks.
        var isLater = last == 0 || (int)(time - last) > 0;
        if (isLater) last = time;
        return isLater;
    }
}
