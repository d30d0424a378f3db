using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>Starts the library that knows windows and devices, once for the process.</summary>
static class Sdl
{
    static bool s_isStarted;

    public static bool IsOnWayland => SDL_GetCurrentVideoDriver() == "wayland";

    /// <param name="offscreen">Needs no display: pictures are drawn, but nobody sees them.</param>
    public static void Start(bool offscreen)
    {
        if (s_isStarted) return;
        // An environment variable set from here would not reach the library.
        if (offscreen && OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_APP_ID, "zarnock"u8);
        SDL_SetHint(SDL_HINT_APP_NAME, "Zarnock"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // For the desktop this is a quiet window like others: the computer may lock itself, and keeps its effects.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        // A finger or a pen is told of once, as what it is.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // Where the processor draws, it would wake a thread for each of its cores to draw the next second of a clock.
        if (OperatingSystem.IsLinux() && Environment.ProcessorCount > 4) SDL_setenv_unsafe("LP_NUM_THREADS"u8, "4"u8, 0);
        // The click that brings the window to the front also counts in it.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformException($"No display could be opened ({SDL_GetError()}). Start the game from a desktop session.");
        RepeatedClicks.Drop();
        s_isStarted = true;
    }

    /// <summary>The first of the player's languages that the game knows.</summary>
    public static unsafe SystemLanguage PreferredLanguage()
    {
        using var locales = SDL_GetPreferredLocales();
        for (var i = 0; i < (locales?.Count ?? 0); i++)
            if (Language.FindByCode(Marshal.PtrToStringUTF8((nint)locales![i].language)) is { } language) return language.Id;
        return SystemLanguage.English;
    }

    public static unsafe string PreferredCountry()
    {
        using var locales = SDL_GetPreferredLocales();
        for (var i = 0; i < (locales?.Count ?? 0); i++)
            if (Marshal.PtrToStringUTF8((nint)locales![i].country) is { Length: 2 } country) return country.ToUpperInvariant();
        return "";
    }
}
