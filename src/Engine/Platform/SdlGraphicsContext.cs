using System.Runtime.InteropServices;
using SDL;
using Zarnock.Engine.Drawing.OpenGL;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>An OpenGL context in a window.</summary>
sealed unsafe class SdlGraphicsContext : IGraphicsContext
{
    public const string Remedy = "The game needs a graphics driver with OpenGL 3.3: "
        + "update the driver, or on Debian and Ubuntu run \"sudo apt-get install libgl1 libegl1 libgl1-mesa-dri\".";

    readonly SdlWindow m_window;
    SDL_GLContextState* m_context;
    delegate* unmanaged<uint> m_getResetStatus;
    delegate* unmanaged<nint, nuint, int, int, int, int, void> m_copyPart;
    nint m_display;
    nuint m_drawable;

    public SdlGraphicsContext(SdlWindow window)
    {
        m_window = window;
        Create();
    }

    public Vector2Int Size => m_window.PixelSize;

    public bool IsLost => m_getResetStatus is not null && m_getResetStatus() != 0;

    public bool ShowsParts => m_copyPart is not null;

    /// <summary>False when showing a picture doesn't wait for the screen.</summary>
    public bool WaitsForScreen { get; private set; }

    /// <summary>Asks for a context that survives resets first; not every driver has one.</summary>
    public static void Prepare(bool withResetNotice)
    {
        SDL_GL_ResetAttributes();
        Set(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        Set(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        Set(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        Set(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG | (withResetNotice ? SDL_GL_CONTEXT_ROBUST_ACCESS_FLAG : 0));
        Set(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, withResetNotice ? SDL_GL_CONTEXT_RESET_LOSE_CONTEXT : SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
        Set(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        // The window only takes over finished pictures.
        Set(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        Set(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 0);

        static void Set(SDL_GLAttr attribute, int value) => SDL_GL_SetAttribute(attribute, value);
    }

    public nint GetProcAddress(string name) => SDL_GL_GetProcAddress(name);

    public void Present(Rect? part = null)
    {
        if (part is { } pixels && ShowsParts) m_copyPart(m_display, m_drawable, (int)pixels.X, (int)pixels.Y, (int)pixels.Width, (int)pixels.Height);
        else SDL_GL_SwapWindow(m_window.Handle);
    }

    public void MakeCurrent(bool current) => SDL_GL_MakeCurrent(m_window.Handle, current ? m_context : null);

    public void Recreate()
    {
        SDL_GL_DestroyContext(m_context);
        Create();
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(m_context);
        m_window.Dispose();
    }

    void Create()
    {
        Prepare(withResetNotice: true);
        m_context = SDL_GL_CreateContext(m_window.Handle);
        if (m_context is null)
        {
            Prepare(withResetNotice: false);
            m_context = SDL_GL_CreateContext(m_window.Handle);
        }
        if (m_context is null || !SDL_GL_MakeCurrent(m_window.Handle, m_context))
            throw new PlatformException($"Nothing can be drawn ({SDL_GetError()}). {Remedy}");
        FindCopyPart();
        // A part is there at once.
        WaitsForScreen = SDL_GL_SetSwapInterval(1) && !ShowsParts;
        m_getResetStatus = SDL_GL_ExtensionSupported("GL_ARB_robustness"u8) ? (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB"u8) : null;
    }

    /// <summary>
    /// Without a graphics card the processor would copy the whole window for each second of a clock. X11 lets it copy what has changed. A card
    /// does better with whole pictures, which it shows in step with the screen.
    /// </summary>
    void FindCopyPart()
    {
        const uint Renderer = 0x1F01;
        m_copyPart = null;
        // On X11 the context comes from GLX, unless somebody has asked for EGL.
        if (SDL_GetCurrentVideoDriver() != "x11" || SDL_EGL_GetCurrentDisplay() != 0) return;
        var getString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString"u8);
        if (Marshal.PtrToStringUTF8((nint)getString(Renderer))?.StartsWith("llvmpipe", StringComparison.Ordinal) != true) return;
        m_display = ((delegate* unmanaged<nint>)SDL_GL_GetProcAddress("glXGetCurrentDisplay"u8))();
        m_drawable = ((delegate* unmanaged<nuint>)SDL_GL_GetProcAddress("glXGetCurrentDrawable"u8))();
        var getExtensions = (delegate* unmanaged<nint, int, byte*>)SDL_GL_GetProcAddress("glXQueryExtensionsString"u8);
        if (Marshal.PtrToStringUTF8((nint)getExtensions(m_display, 0))?.Split(' ').Contains("GLX_MESA_copy_sub_buffer") != true) return;
        m_copyPart = (delegate* unmanaged<nint, nuint, int, int, int, int, void>)SDL_GL_GetProcAddress("glXCopySubBufferMESA"u8);
    }
}
