using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Drawing.OpenGL;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Sound;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>The game in a window of the player's desktop.</summary>
public sealed unsafe class DesktopPlatform : IPlatform
{
    /// <summary>After this many frames without a picture, an event or finished work, the game rests.</summary>
    const int FramesBeforeRest = 20;
    /// <summary>
    /// Seconds between two looks at whether anything has come true meanwhile: while the player may still wait for it, and later. Then clocks
    /// that count seconds wake the game first, so that it wakes once for all of them and not a moment before.
    /// </summary>
    const double LightSleep = 0.25, DeepSleep = 2;
    /// <summary>Seconds without an event or a movement.</summary>
    const double LightSleepEnds = 5;
    /// <summary>Nanoseconds that a frame without a picture leaves to others.</summary>
    const ulong ShortestFrame = 200_000;

    readonly SdlWindow m_window;
    readonly SdlGraphicsContext m_context;
    readonly OpenGLGpu m_gpu;
    readonly SdlInput m_input;
    readonly SdlGamepads m_gamepads = new(InputState.Current);
    readonly SdlAudioDevice m_sound;
    readonly Tidying m_tidying = new();
    readonly string? m_placeFile;
    readonly WindowPlace? m_lastPlace;
    GCHandle m_handle;
    volatile bool m_isAsleep;
    /// <summary>The time that was slept through passes in a frame of its own. What the event begins that ended it would otherwise be half over at once.</summary>
    bool m_isCatchingUp;
    bool m_isDisplayLost;

    /// <summary>What was typed just before is heard first.</summary>
    bool m_isCloseAskedFor;
    int m_restingFrames;
    long m_lastPicture, m_lastFrame, m_lastNews = Stopwatch.GetTimestamp();
    int m_fullCollections;

    /// <param name="title">Of the window.</param>
    /// <param name="shape">Its width and height, as far as the screen has room. The canvases have a shape of their own: see <see cref="UI.UiScreen.PixelsPerUnit"/>.</param>
    /// <param name="placeFile">Keeps where the window lies from one start to the next.</param>
    /// <param name="iconFile">A picture for the window. Windows and macOS take that of the program.</param>
    /// <exception cref="PlatformException">There is no display or no usable driver.</exception>
    public DesktopPlatform(string title, Vector2Int shape, string? placeFile = null, string? iconFile = null)
    {
        m_placeFile = placeFile;
        m_lastPlace = placeFile is null ? null : WindowPlace.Read(placeFile);
        Sdl.Start(offscreen: false);
        Device.Current.Language = Sdl.PreferredLanguage();
        Device.Current.Country = Sdl.PreferredCountry();
        SdlGraphicsContext.Prepare(withResetNotice: true);
        m_window = SdlWindow.Open(title, shape, (Color32)FrameRenderer.Background, m_lastPlace, OperatingSystem.IsLinux() ? iconFile : null);
        m_context = new SdlGraphicsContext(m_window);
        Gpu.Current = m_gpu = new OpenGLGpu(m_context);
        m_gpu.Fill(FrameRenderer.Background);
        m_input = new SdlInput(m_window, InputState.Current);
        SdlGamepads.Start();
        m_sound = new SdlAudioDevice();
        TextInput = new SdlTextInput(m_window);
        m_handle = GCHandle.Alloc(this, GCHandleType.Weak);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(m_handle));
        DisplayLoss.Handle(m_window, OnDisplayLost);
    }

    public IWindow Window => m_window;
    public ITextInput TextInput { get; }
    public IClipboard Clipboard { get; } = new SdlClipboard();
    public IOpener Opener { get; } = new SdlOpener();

    /// <summary>Shows a message of the system and waits until it is read. It needs no window.</summary>
    public static void ShowMessage(string title, string message) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, BreakLines(message), null);

    /// <summary>The plainest box of X11 makes its lines as long as the text, and the end of ours is the advice.</summary>
    internal static string BreakLines(string message) => Regex.Replace(message, "(?=.{71})(.{1,70}) ", "$1\n");

    public void PumpEvents(GameHost host)
    {
        if (!m_isDisplayLost && DisplayLoss.HasHappened) OnDisplayLost();
        if (m_isCloseAskedFor && !InputState.Current.IsBehind)
        {
            m_isCloseAskedFor = false;
            host.Close();
        }
        // Nobody sees a minimised game: it sleeps between events instead of drawing as fast as it can.
        if (host.IsPaused && !host.IsQuitting) SDL_WaitEventTimeout(null, 100);
        SDL_Event e;
        while (!m_isCatchingUp && !m_isDisplayLost && SDL_PollEvent(&e))
        {
            NoteNews();
            m_input.Take(e);
            m_gamepads.Take(e);
            m_sound.Take(e);
            if ((SDL_EventType)e.type is >= SDL_EventType.SDL_EVENT_WINDOW_FIRST and <= SDL_EventType.SDL_EVENT_WINDOW_LAST)
            {
                FrameRenderer.Invalidate();
                m_window.NotePlace();
            }
            switch ((SDL_EventType)e.type)
            {
                case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED: m_isCloseAskedFor = true; break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN: host.SetPaused(true); break;
                // All that a Wayland desktop tells of a window that was minimised, or is on another work space.
                case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED when Sdl.IsOnWayland: host.SetPaused(true); break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED
                    or SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                    if (!host.IsQuitting && !m_window.IsMinimized) host.SetPaused(false);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESIZED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED
                    or >= SDL_EventType.SDL_EVENT_DISPLAY_FIRST and <= SDL_EventType.SDL_EVENT_DISPLAY_LAST:
                    m_window.FitScreen();
                    break;
                case SDL_EventType.SDL_EVENT_LOW_MEMORY: host.LowMemory.Run(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: host.SetFocused(false); break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: host.SetFocused(true); break;
            }
        }
        InputState.Current.BeginFrame(host.IsFocused, host.Time.UnscaledNow);

        // Looking at the memory costs something and tells nothing new before the next full collection.
        if (m_fullCollections == (m_fullCollections = GC.CollectionCount(2))) return;
        var memory = GC.GetGCMemoryInfo();
        if (memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes) host.LowMemory.Run();
    }

    public void Present(Action beforeCamera)
    {
        if (m_isDisplayLost) return;
        var isHurried = GameHost.Current.IsHurried;
        if (isHurried && !IsPictureDue())
        {
            SDL_DelayNS(ShortestFrame);
            return;
        }
        var isDrawn = FrameRenderer.DrawIfChanged(beforeCamera);
        if (isDrawn)
        {
            m_gpu.Present();
            m_lastPicture = Stopwatch.GetTimestamp();
        }
        // In the midst of rest a picture is mostly the next number of a clock. Whether it begins a movement is for the next frame to tell, at once.
        var isLone = isDrawn && m_restingFrames > FramesBeforeRest;
        if (!isDrawn) m_restingFrames++;
        else if (isLone) m_restingFrames = FramesBeforeRest;
        else NoteNews();
        if (m_isCatchingUp)
        {
            m_isCatchingUp = false;
            return;
        }
        m_tidying.AfterFrame(Stopwatch.GetElapsedTime(m_lastNews).TotalSeconds);
        if (m_restingFrames > FramesBeforeRest && !GameHost.Current.IsPaused) Sleep();
        var left = isHurried || isLone ? 0 : 1 / m_window.RefreshRate - Stopwatch.GetElapsedTime(m_lastFrame).TotalSeconds;
        // Linux is punctual by itself. Elsewhere that costs the processor a millisecond of spinning, which only a picture that moves is worth.
        if (left > 0 && (m_restingFrames > 0 || !m_context.WaitsForScreen && OperatingSystem.IsLinux())) SDL_DelayNS((ulong)(left * 1e9));
        else if (left > 0 && !m_context.WaitsForScreen) SDL_DelayPrecise((ulong)(left * 1e9));
        m_lastFrame = Stopwatch.GetTimestamp();
    }

    public void Wake()
    {
        if (!m_isAsleep) return;
        m_isAsleep = false;
        var wake = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&wake);
    }

    /// <summary>Until an event comes, another thread has finished something, or a timer or a movement is due.</summary>
    void Sleep()
    {
        m_isAsleep = true;
        var seconds = GameHost.Current.UntilNext(Stopwatch.GetElapsedTime(m_lastNews).TotalSeconds < LightSleepEnds ? LightSleep : DeepSleep);
        if (seconds > 0) m_isCatchingUp = SDL_WaitEventTimeout(null, (int)Math.Ceiling(seconds * 1000));
        m_isAsleep = false;
        GameHost.Current.Time.Slept = seconds;
    }

    /// <summary>One that waits for the screen must be there before the screen's next turn.</summary>
    bool IsPictureDue() => Stopwatch.GetElapsedTime(m_lastPicture).TotalSeconds >= (m_context.WaitsForScreen ? 0.5 : 1) / m_window.RefreshRate;

    void NoteNews() => (m_restingFrames, m_lastNews) = (0, Stopwatch.GetTimestamp());

    public void Tidy() => m_tidying.Run();

    public void Dispose()
    {
        if (!m_handle.IsAllocated) return;
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(m_handle));
        m_handle.Free();
        if (Gpu.Current == m_gpu) Gpu.Current = new RecordingGpu();
        if (m_placeFile is not null && m_window.Place != m_lastPlace) m_window.Place.Write(m_placeFile);
        if (!m_isDisplayLost) m_gpu.Dispose();
        m_sound.Dispose();
    }

    /// <summary>Ends the process, and doesn't return.</summary>
    void OnDisplayLost()
    {
        // The game had ended already, all but its window.
        if (!m_handle.IsAllocated) Environment.Exit(0);
        (m_isDisplayLost, m_isAsleep) = (true, false);
        var isWanted = GameHost.Current.IsQuitting;
        if (!isWanted) Log.Error("The desktop has gone. The game saves and ends.");
        Environment.Exit(GameHost.Current.QuitAtOnce() && isWanted ? 0 : 1);
    }

    /// <summary>While a player drags the window's edge, some systems hold up the game: the picture is then drawn from here.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint userdata, SDL_Event* e)
    {
        if ((SDL_EventType)e->type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 == 0) return true;
        try
        {
            FrameRenderer.Invalidate();
            if (GCHandle.FromIntPtr(userdata).Target is DesktopPlatform platform) platform.Present(static () => { });
        }
        catch (Exception exception)
        {
            // The caller is not .NET code: nothing may fly out of here.
            Log.Exception(exception);
        }
        return true;
    }
}
