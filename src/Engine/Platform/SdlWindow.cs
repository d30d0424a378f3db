using System.Runtime.InteropServices;
using SDL;
using Zarnock.Engine.Drawing;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>A window on the player's screen.</summary>
sealed unsafe class SdlWindow : IWindow, IDisposable
{
    const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    readonly Dictionary<CursorShape, nint> m_cursors = [];

    SdlWindow(SDL_Window* handle)
    {
        if (handle is null) throw new PlatformException($"No window could be opened ({SDL_GetError()}). {SdlGraphicsContext.Remedy}");
        Handle = handle;
    }

    public SDL_Window* Handle { get; }

    /// <summary>What the window is wide and high, in proportion.</summary>
    Vector2Int Shape { get; init; }

    public string Title
    {
        get => SDL_GetWindowTitle(Handle) ?? "";
        set => SDL_SetWindowTitle(Handle, value);
    }

    public Vector2Int PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(Handle, &width, &height);
            return new(Math.Max(1, width), Math.Max(1, height));
        }
    }

    public Rect SafeArea
    {
        get
        {
            SDL_Rect area;
            var (size, density) = (PixelSize, PixelDensity);
            if (!SDL_GetWindowSafeArea(Handle, &area)) return new Rect(0, 0, size.X, size.Y);
            return new Rect(area.x * density, size.Y - (area.y + area.h) * density, area.w * density, area.h * density);
        }
    }

    public float PixelDensity => SDL_GetWindowPixelDensity(Handle) is > 0 and var density ? density : 1;

    // At a scale of 1 displays count 96 pixels to the inch.
    public float Dpi => 96 * (SDL_GetWindowDisplayScale(Handle) is > 0 and var scale ? scale : 1);

    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Handle));
            return mode is not null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        }
    }

    public bool HasFocus => Has(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);
    public bool IsMinimized => Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED) || Has(SDL_WindowFlags.SDL_WINDOW_HIDDEN);

    public bool IsFullScreen
    {
        get => Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
        set => SDL_SetWindowFullscreen(Handle, value);
    }

    /// <summary>Where the window lies or, while it fills the screen, lay before.</summary>
    public WindowPlace Place { get; private set; } = new(0, 0, 0, 0);

    public CursorShape Cursor
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!m_cursors.TryGetValue(value, out var cursor)) m_cursors[value] = cursor = (nint)SDL_CreateSystemCursor(SystemCursor(value));
            // A system without this shape shows the usual arrow.
            SDL_SetCursor(cursor == 0 ? SDL_GetDefaultCursor() : (SDL_Cursor*)cursor);
        }
    }

    public bool CapturesMouse
    {
        get;
        set
        {
            if (field != value) field = SDL_CaptureMouse(value) && value;
        }
    }

    /// <summary>Opens a window where the last one was or, without such a place on today's screens, as high as the screen comfortably allows.</summary>
    /// <param name="ground">What it shows before the first picture.</param>
    public static SdlWindow Open(string title, Vector2Int shape, Color32 ground, WindowPlace? last, string? iconFile)
    {
        var place = last is not null && IsOnScreen(last) ? last : ComfortablePlace(shape);
        var flags = Flags | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (place.IsMaximized && !Sdl.IsOnWayland) flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        var window = new SdlWindow(Create(title, place, flags)) { Shape = shape, Place = place };
        window.SetGround(ground);
        if (File.Exists(iconFile)) window.SetIcon(Picture.Load(iconFile));
        SDL_ShowWindow(window.Handle);
        // A laptop that shows everything at twice the size has room for less than 500 units.
        SDL_SetWindowMinimumSize(window.Handle, shape.X / 6, shape.Y / 6);
        if (place.IsMaximized && Sdl.IsOnWayland)
        {
            // Setting the smallest size would undo it there, and so would a first picture that is there sooner.
            SDL_MaximizeWindow(window.Handle);
            SDL_SyncWindow(window.Handle);
        }
        if (place.IsFullScreen) window.IsFullScreen = true;
        return window;
    }

    /// <summary>All of a screen's height but that of a title bar, or small screens make small letters.</summary>
    internal static Vector2Int SizeOn(Vector2Int screen, Vector2Int shape)
    {
        var height = screen.Y - Math.Max(40, screen.Y / 20);
        var width = height * shape.X / shape.Y;
        return width <= screen.X ? new(width, height) : new(screen.X, screen.X * shape.Y / shape.X);
    }

    /// <summary>Made where it belongs: one that is moved there later is cut to the screen on which it was made.</summary>
    static SDL_Window* Create(string title, WindowPlace place, SDL_WindowFlags flags)
    {
        var properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, SDL_PROP_WINDOW_CREATE_TITLE_STRING, title);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_X_NUMBER, place.X);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_Y_NUMBER, place.Y);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_WIDTH_NUMBER, place.Width);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_HEIGHT_NUMBER, place.Height);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_FLAGS_NUMBER, (long)flags);
        var window = SDL_CreateWindowWithProperties(properties);
        SDL_DestroyProperties(properties);
        return window;
    }

    /// <summary>A window that is never shown, for drawing into pictures.</summary>
    public static SdlWindow OpenHidden() => new(SDL_CreateWindow("Zarnock", 64, 64, Flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN));

    public void BringToFront()
    {
        SDL_ShowWindow(Handle);
        if (IsMinimized) SDL_RestoreWindow(Handle);
        SDL_RaiseWindow(Handle);
    }

    /// <summary>To be called whenever the desktop tells of the window.</summary>
    public void NotePlace()
    {
        if (IsMinimized) return;
        // One that was maximised is so again when it no longer fills the screen.
        Place = Place with { IsMaximized = IsFullScreen ? Place.IsMaximized : Has(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED), IsFullScreen = IsFullScreen };
        if (Place.IsMaximized || Place.IsFullScreen) return;
        int x, y, width, height;
        SDL_GetWindowPosition(Handle, &x, &y);
        SDL_GetWindowSize(Handle, &width, &height);
        Place = new(x, y, width, height);
    }

    /// <summary>
    /// To be called when the window or its screen has changed. One made for a large screen may open on a small one beside it, be left there when the
    /// large one goes, or come back from filling a screen that has shrunk: its title or the lowest keys would then be out of reach.
    /// </summary>
    public void FitScreen()
    {
        // Desktops on Wayland see to it themselves, and a window there may touch two screens at once.
        if (Place.IsMaximized || Place.IsFullScreen || Sdl.IsOnWayland) return;
        // A player who drags it over there knows where it should go.
        if (SDL_GetGlobalMouseState(null, null) != 0) return;
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(Handle), &usable) || Place.Width <= usable.w && Place.Height <= usable.h) return;
        var size = SizeOn(new(usable.w, usable.h), Shape);
        SDL_SetWindowSize(Handle, size.X, size.Y);
        // What is left of the height is for the title.
        SDL_SetWindowPosition(Handle, usable.x + (usable.w - size.X) / 2, usable.y + usable.h - size.Y);
    }

    public void Dispose()
    {
        foreach (var cursor in m_cursors.Values) SDL_DestroyCursor((SDL_Cursor*)cursor);
        m_cursors.Clear();
        SDL_DestroyWindow(Handle);
    }

    /// <summary>Wherever the desktop likes.</summary>
    static WindowPlace ComfortablePlace(Vector2Int shape)
    {
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &usable)) usable = new SDL_Rect { w = 1280, h = 800 };
        var size = SizeOn(new(usable.w, usable.h), shape);
        return new((int)SDL_WINDOWPOS_UNDEFINED, (int)SDL_WINDOWPOS_UNDEFINED, size.X, size.Y);
    }

    /// <summary>Whether one of the screens is large enough for a window, and shows the middle of its upper edge, by which it can be moved.</summary>
    static bool IsOnScreen(WindowPlace place)
    {
        using var displays = SDL_GetDisplays();
        for (var i = 0; i < (displays?.Count ?? 0); i++)
        {
            SDL_Rect usable;
            if (SDL_GetDisplayUsableBounds(displays![i], &usable) && place.FitsInto(usable.x, usable.y, usable.w, usable.h)) return true;
        }
        return false;
    }

    void SetIcon(Picture picture)
    {
        var surface = SDL_CreateSurface(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        if (surface is null) return;
        // Row 0 of a picture is its lowest.
        for (var y = 0; y < picture.Height; y++)
            picture.Pixels.AsSpan((picture.Height - 1 - y) * picture.Width, picture.Width).CopyTo(new((byte*)surface->pixels + y * surface->pitch, picture.Width));
        SDL_SetWindowIcon(Handle, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>X11 would show black until there is a picture, also where the window grows. The other systems wait for one, or the game is sooner.</summary>
    void SetGround(Color32 color)
    {
        var properties = SDL_GetWindowProperties(Handle);
        var display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display == 0) return;
        var window = SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        XSetWindowBackground(display, (nuint)window, 0xFF000000u | (uint)color.R << 16 | (uint)color.G << 8 | color.B);
    }

    [DllImport("libX11.so.6")]
    static extern int XSetWindowBackground(nint display, nuint window, nuint pixel);

    bool Has(SDL_WindowFlags flag) => (SDL_GetWindowFlags(Handle) & flag) != 0;

    static SDL_SystemCursor SystemCursor(CursorShape shape) => shape switch
    {
        CursorShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
        CursorShape.Link => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
        CursorShape.Crosshair => SDL_SystemCursor.SDL_SYSTEM_CURSOR_CROSSHAIR,
        CursorShape.Move => SDL_SystemCursor.SDL_SYSTEM_CURSOR_MOVE,
        CursorShape.NotAllowed => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NOT_ALLOWED,
        CursorShape.Help => SDL_SystemCursor.SDL_SYSTEM_CURSOR_HELP,
        CursorShape.Wait => SDL_SystemCursor.SDL_SYSTEM_CURSOR_WAIT,
        CursorShape.Progress => SDL_SystemCursor.SDL_SYSTEM_CURSOR_PROGRESS,
        CursorShape.Grab => SDL_SystemCursor.SDL_SYSTEM_CURSOR_GRAB,
        CursorShape.Grabbing => SDL_SystemCursor.SDL_SYSTEM_CURSOR_GRABBING,
        CursorShape.ResizeHorizontal => SDL_SystemCursor.SDL_SYSTEM_CURSOR_EW_RESIZE,
        CursorShape.ResizeVertical => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NS_RESIZE,
        CursorShape.ResizeNWSE => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NWSE_RESIZE,
        CursorShape.ResizeNESW => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NESW_RESIZE,
        CursorShape.ColResize => SDL_SystemCursor.SDL_SYSTEM_CURSOR_COL_RESIZE,
        CursorShape.RowResize => SDL_SystemCursor.SDL_SYSTEM_CURSOR_ROW_RESIZE,
        CursorShape.ZoomIn => SDL_SystemCursor.SDL_SYSTEM_CURSOR_ZOOM_IN,
        CursorShape.ZoomOut => SDL_SystemCursor.SDL_SYSTEM_CURSOR_ZOOM_OUT,
        CursorShape.ContextMenu => SDL_SystemCursor.SDL_SYSTEM_CURSOR_CONTEXT_MENU,
        CursorShape.Cell => SDL_SystemCursor.SDL_SYSTEM_CURSOR_CELL,
        CursorShape.Copy => SDL_SystemCursor.SDL_SYSTEM_CURSOR_COPY,
        CursorShape.Alias => SDL_SystemCursor.SDL_SYSTEM_CURSOR_ALIAS,
        CursorShape.NoDrop => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NO_DROP,
        CursorShape.VerticalText => SDL_SystemCursor.SDL_SYSTEM_CURSOR_VERTICAL_TEXT,
        CursorShape.AllScroll => SDL_SystemCursor.SDL_SYSTEM_CURSOR_ALL_SCROLL,
        _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
    };
}
