using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>
/// An X server tells of each press and release twice: for the device, and for the pointer that it moves. SDL takes the second one for the same as
/// long as the button is held. But most window managers first look at a click themselves, and by then a quick one, such as a tap on a touchpad, is over.
/// The click that brings a window to the front is another matter: the first report comes before the focus, and SDL takes only the second one.
/// </summary>
sealed unsafe class RepeatedClicks
{
    const int GenericEvent = 35, ButtonPress = 4, ButtonRelease = 5;

    /// <summary>As the server sends it, up to where we read.</summary>
    struct DeviceEvent
    {
#pragma warning disable CS0649 // Written by the library.
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public nuint Time;
        public int Device, Source;
    }

    struct Cookie
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public uint Number;
        public DeviceEvent* Data;
#pragma warning restore CS0649
    }

    static readonly RepeatedClicks s_clicks = new();

    /// <summary>By source and kind. The button may have another number the second time, as for who holds the mouse in the left hand.</summary>
    readonly Dictionary<(int Source, int Kind), uint> m_told = [];

    /// <summary>Call it once the library has chosen its desktop.</summary>
    public static void Drop()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetX11EventHook(&Hook, 0);
    }

    /// <param name="time">The server's, in milliseconds. It begins again after 49 days.</param>
    public bool IsRepeat(int device, int source, int kind, uint time, bool hasFocus = true)
    {
        if (device != source) return m_told.TryGetValue((source, kind), out var last) && (int)(time - last) <= 0;
        if (hasFocus) m_told[(source, kind)] = time;
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Hook(nint data, nint xEvent)
    {
        var cookie = (Cookie*)xEvent;
        if (cookie->Type != GenericEvent || cookie->Kind is not (ButtonPress or ButtonRelease) || cookie->Data is null) return true;
        var e = cookie->Data;
        return !s_clicks.IsRepeat(e->Device, e->Source, e->Kind, (uint)e->Time, SDL_GetKeyboardFocus() is not null);
    }
}
